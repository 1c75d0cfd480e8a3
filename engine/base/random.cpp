#include "engine/base/random.h"

#include <random>

namespace Engine {

Random& Random::Game() {
  static Random random;
  return random;
}

Random& Random::Looks() {
  static Random random(2);
  return random;
}

void Random::Surprise() {
  std::random_device device;
  for (Random* random : {&Game(), &Looks()}) random->Seed(std::uint64_t(device()) << 32 | device());
}

void Random::Seed(std::uint64_t seed) {
  for (std::uint64_t& part : state) {  // splitmix: neighbouring seeds have nothing in common
    std::uint64_t z = seed += 0x9e3779b97f4a7c15;
    z = (z ^ z >> 30) * 0xbf58476d1ce4e5b9;
    z = (z ^ z >> 27) * 0x94d049bb133111eb;
    part = z ^ z >> 31;
  }
}

std::uint64_t Random::Next() {  // xoroshiro128+
  auto turn = [](std::uint64_t x, int k) { return x << k | x >> (64 - k); };
  std::uint64_t a = state[0], b = state[1], result = a + b;
  b ^= a;
  state[0] = turn(a, 24) ^ b ^ b << 16;
  state[1] = turn(b, 37);
  return result;
}

int Random::Int(int from, int end) {
  if (end <= from) return from;
  auto range = std::uint64_t(std::int64_t(end) - from);
  return int(from + std::int64_t((Next() >> 32) * range >> 32));
}

float Random::Float() { return float(Next() >> 40) * 0x1p-24f; }

float Random::Float(float from, float to) { return from + (to - from) * (float(Next() >> 40) / float(0xffffff)); }

Vec2 Random::InCircle(float radius) {
  float angle = Float(0, 2 * pi), far = radius * std::sqrt(Float());
  return {far * std::cos(angle), far * std::sin(angle)};
}

int Random::Weighted(std::span<const float> weights) {
  float sum = 0;
  for (float weight : weights) sum += std::max(weight, 0.f);
  if (!(sum > 0)) return -1;
  float at = Float() * sum;
  int last = -1;
  for (int i = 0; i < int(weights.size()); i++) {
    if (!(weights[i] > 0)) continue;
    last = i;
    if ((at -= weights[i]) < 0) return i;
  }
  return last;
}

}  // namespace Engine

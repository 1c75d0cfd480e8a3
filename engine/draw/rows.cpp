#include "engine/draw/rows.h"

#ifdef __SSE2__
#include <emmintrin.h>
#endif

namespace Engine {

namespace {

// Two of a pixel's four parts lie in each half, with room to multiply them at once.
constexpr Pixel halves = 0x00ff00ff;

// share: 0 to 255
inline Pixel Mix(Pixel a, Pixel b, unsigned share) {
  Pixel low = a & halves, high = a >> 8 & halves;
  low += (((b & halves) - low) * share) >> 8;
  high += (((b >> 8 & halves) - high) * share) >> 8;
  return (low & halves) | (high & halves) << 8;
}

// share: 0 to 255
inline Pixel Share(Pixel a, unsigned share) {
  Pixel low = (a & halves) * share + 0x00800080, high = (a >> 8 & halves) * share + 0x00800080;
  low = (low + (low >> 8 & halves)) >> 8 & halves;
  high = (high + (high >> 8 & halves)) & ~halves;
  return low | high;
}

inline Pixel Times(Pixel a, Pixel b) {
  Pixel result = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    unsigned part = (a >> shift & 255) * (b >> shift & 255) + 128;
    result |= (part + (part >> 8)) >> 8 << shift;
  }
  return result;
}

inline Pixel Sum(Pixel a, Pixel b) {
  Pixel result = 0;
  for (int shift = 0; shift < 32; shift += 8)
    result |= std::min(255u, (a >> shift & 255) + (b >> shift & 255)) << shift;
  return result;
}

inline void Blend(Pixel& to, Pixel from) {
  if (from >> 24 == 255)
    to = from;
  else if (from)
    to = from + Share(to, 255 - (from >> 24));
}

inline const Pixel* TexelAt(const Bitmap& page, const Track& track) {
  return page.pixels.data() + std::ptrdiff_t(track.v >> 16) * page.width + (track.u >> 16);
}

}  // namespace

void PlainRows::Fill(Pixel* to, int count, Pixel colour) {
  if (colour >> 24 == 0)
    for (int x = 0; x < count; x++) to[x] = Sum(to[x], colour);
  else
    for (int x = 0; x < count; x++) Blend(to[x], colour);
}

void PlainRows::Fill(Pixel* to, int count, const Gradient& colours, int first) {
  for (int x = 0; x < count; x++) {
    Pixel mixed = 0;
    for (int i = 0; i < 4; i++) {
      float part = (float(first + x) + 0.5f) * colours.step[i] + colours.row[i] + colours.at[i];
      mixed |= Pixel(std::clamp(part + 0.5f, 0.0f, 255.0f)) << (8 * i);
    }
    Blend(to[x], mixed);
  }
}

void PlainRows::Copy(Pixel* to, int count, const Pixel* from) {
  for (int x = 0; x < count; x++) Blend(to[x], from[x]);
}

void PlainRows::Sample(Pixel* to, int count, const Bitmap& page, Track track, Pixel colour) {
  const int width = page.width;
  const bool adds = colour >> 24 == 0, plain = colour == ~Pixel(0);
  for (int x = 0; x < count; ++x, track.u += track.du, track.v += track.dv) {
    const Pixel* texel = TexelAt(page, track);
    Pixel a = texel[0], b = texel[1], c = texel[width], d = texel[width + 1];
    if (!(a | b | c | d)) continue;
    unsigned across = unsigned(track.u >> 8 & 255), down = unsigned(track.v >> 8 & 255);
    Pixel pixel = Mix(Mix(a, b, across), Mix(c, d, across), down);
    if (!plain) pixel = Times(pixel, colour);
    if (adds)
      to[x] = Sum(to[x], pixel);
    else
      Blend(to[x], pixel);
  }
}

void PlainRows::Cover(Pixel* to, int count, const Pixel* layer, unsigned share) {
  for (int x = 0; x < count; x++) {
    Pixel from = Share(layer[x], share);
    if (from) to[x] = Sum(from, Share(to[x], 255 - (from >> 24)));
  }
}

#ifdef __SSE2__

namespace {

// Four pixels, or two with 16 bits for each part.
using Pixels = __m128i;

inline Pixels Load(const Pixel* from) { return _mm_loadu_si128(reinterpret_cast<const Pixels*>(from)); }
inline void Store(Pixel* to, Pixels pixels) { _mm_storeu_si128(reinterpret_cast<Pixels*>(to), pixels); }
inline Pixels LoadTwo(const Pixel* from) { return _mm_loadl_epi64(reinterpret_cast<const Pixels*>(from)); }
inline Pixels Four(Pixel pixel) { return _mm_set1_epi32(int(pixel)); }
inline Pixels WideLow(Pixels four) { return _mm_unpacklo_epi8(four, _mm_setzero_si128()); }
inline Pixels WideHigh(Pixels four) { return _mm_unpackhi_epi8(four, _mm_setzero_si128()); }

inline Pixels ShareWide(Pixels two, Pixels shares) {
  two = _mm_add_epi16(_mm_mullo_epi16(two, shares), _mm_set1_epi16(128));
  return _mm_srli_epi16(_mm_add_epi16(two, _mm_srli_epi16(two, 8)), 8);
}

inline Pixels Times(Pixels four, Pixels wideLow, Pixels wideHigh) {
  return _mm_packus_epi16(ShareWide(WideLow(four), wideLow), ShareWide(WideHigh(four), wideHigh));
}

// What each pixel of a layer leaves of the one below it.
inline Pixels Below(Pixels to, Pixels layer) {
  const Pixels rest = _mm_sub_epi32(_mm_set1_epi32(255), _mm_srli_epi32(layer, 24));
  const Pixels shares = _mm_or_si128(rest, _mm_slli_epi32(rest, 16));  // each twice, in 16 bits
  return Times(to, _mm_unpacklo_epi32(shares, shares), _mm_unpackhi_epi32(shares, shares));
}

inline Pixels Blend(Pixels to, Pixels from) { return _mm_add_epi32(from, Below(to, from)); }

inline Pixels MixWide(Pixels a, Pixels b, Pixels shares) {
  const Pixels way = _mm_srli_epi16(_mm_mullo_epi16(_mm_sub_epi16(b, a), shares), 8);
  return _mm_and_si128(_mm_add_epi16(a, way), _mm_set1_epi16(255));
}

inline Pixels ShareOf(int place) { return _mm_set1_epi16(short(place >> 8 & 255)); }

// The two pixels above and below a place, each mixed from its neighbours there.
inline Pixels Across(const Bitmap& page, const Track& track) {
  const Pixel* texel = TexelAt(page, track);
  const Pixels pairs = _mm_unpacklo_epi32(LoadTwo(texel), LoadTwo(texel + page.width));
  return MixWide(WideLow(pairs), WideHigh(pairs), ShareOf(track.u));
}

// The next two pixels of a track.
inline Pixels TakeTwo(const Bitmap& page, Track& track) {
  const Pixels first = Across(page, track), firstDown = ShareOf(track.v);
  track.u += track.du, track.v += track.dv;
  const Pixels second = Across(page, track), secondDown = ShareOf(track.v);
  track.u += track.du, track.v += track.dv;
  return MixWide(_mm_unpacklo_epi64(first, second), _mm_unpackhi_epi64(first, second),
                 _mm_unpacklo_epi64(firstDown, secondDown));
}

}  // namespace

void FastRows::Fill(Pixel* to, int count, Pixel colour) {
  int x = 0;
  const Pixels four = Four(colour);
  if (colour >> 24 == 255)
    for (; x + 4 <= count; x += 4) Store(to + x, four);
  else if (colour >> 24 == 0)
    for (; x + 4 <= count; x += 4) Store(to + x, _mm_adds_epu8(Load(to + x), four));
  else
    for (; x + 4 <= count; x += 4) Store(to + x, Blend(Load(to + x), four));
  PlainRows::Fill(to + x, count - x, colour);
}

void FastRows::Fill(Pixel* to, int count, const Gradient& colours, int first) {
  const __m128 step = _mm_loadu_ps(colours.step), row = _mm_loadu_ps(colours.row), at = _mm_loadu_ps(colours.at);
  const auto mixed = [&](int x) {
    const __m128 part = _mm_add_ps(_mm_add_ps(_mm_mul_ps(_mm_set1_ps(float(first + x) + 0.5f), step), row), at);
    return _mm_cvttps_epi32(
        _mm_min_ps(_mm_max_ps(_mm_add_ps(part, _mm_set1_ps(0.5f)), _mm_setzero_ps()), _mm_set1_ps(255)));
  };
  int x = 0;
  for (; x + 4 <= count; x += 4) {
    const Pixels two = _mm_packs_epi32(mixed(x), mixed(x + 1)), next = _mm_packs_epi32(mixed(x + 2), mixed(x + 3));
    Store(to + x, Blend(Load(to + x), _mm_packus_epi16(two, next)));
  }
  PlainRows::Fill(to + x, count - x, colours, first + x);
}

void FastRows::Copy(Pixel* to, int count, const Pixel* from) {
  int x = 0;
  for (; x + 4 <= count; x += 4) {
    const Pixels four = Load(from + x);
    const int solid = _mm_movemask_epi8(_mm_cmpeq_epi8(four, _mm_set1_epi8(-1))) & 0x8888;
    Store(to + x, solid == 0x8888 ? four : Blend(Load(to + x), four));
  }
  PlainRows::Copy(to + x, count - x, from + x);
}

void FastRows::Sample(Pixel* to, int count, const Bitmap& page, Track track, Pixel colour) {
  const bool adds = colour >> 24 == 0, plain = colour == ~Pixel(0);
  const Pixels tint = WideLow(Four(colour));
  int x = 0;
  for (; x + 4 <= count; x += 4) {
    const Pixels two = TakeTwo(page, track);
    Pixels four = _mm_packus_epi16(two, TakeTwo(page, track));
    if (!plain) four = Times(four, tint, tint);
    const Pixels under = Load(to + x);
    Store(to + x, adds ? _mm_adds_epu8(under, four) : Blend(under, four));
  }
  PlainRows::Sample(to + x, count - x, page, track, colour);
}

void FastRows::Cover(Pixel* to, int count, const Pixel* layer, unsigned share) {
  const Pixels shares = _mm_set1_epi16(short(share));
  int x = 0;
  for (; x + 4 <= count; x += 4) {
    const Pixels from = Times(Load(layer + x), shares, shares);
    Store(to + x, _mm_adds_epu8(from, Below(Load(to + x), from)));
  }
  PlainRows::Cover(to + x, count - x, layer + x, share);
}

#endif

}  // namespace Engine

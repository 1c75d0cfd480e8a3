#include "game/battle/flow/landscape/sketch.h"

#include "game/core/base/text_format.h"

namespace Drevan {

using namespace Engine;

static constexpr float stepsPerUnit = 100;

std::string Sketch::At(Vec2 place) const {
  char text[48];
  std::snprintf(text, sizeof text, "%.1f %.1f", double((place.x - area.x) * stepsPerUnit),
                double((area.y + area.h - place.y) * stepsPerUnit));
  return text;
}

std::string Sketch::Area() const { return Format("M0 0 H{0} V{1} H0z ", area.w * stepsPerUnit, area.h * stepsPerUnit); }

std::string Sketch::Curve(const Terrain::Points& points, bool closed) const {
  const int count = int(points.size());
  auto at = [&](int i) { return points[std::size_t(closed ? (i + count) % count : std::clamp(i, 0, count - 1))]; };
  std::string path = "M" + At(points[0]);
  for (int i = 0; i < (closed ? count : count - 1); i++) {
    const Vec2 from = at(i), to = at(i + 1);
    path += " C" + At(from + (to - at(i - 1)) / 6) + " " + At(to - (at(i + 2) - from) / 6) + " " + At(to);
  }
  return path + (closed ? "z " : " ");
}

void Sketch::Draw(const std::string& path, const Pen& pen) {
  shapes += Format("<path d=\"{0}\" transform=\"translate(0 {1})\" ", path, pen.down);
  if (pen.width > 0) {
    shapes += Format(
        "fill=\"none\" stroke=\"{0}\" stroke-width=\"{1}\" stroke-opacity=\"{2}\" stroke-linejoin=\"round\" "
        "stroke-linecap=\"{3}\"",
        pen.colour, pen.width, pen.opacity, pen.flatEnds ? "butt" : "round");
    if (*pen.dashes) shapes += Format(" stroke-dasharray=\"{0}\"", pen.dashes);
  } else {
    shapes += Format("fill-rule=\"evenodd\" fill=\"{0}\" fill-opacity=\"{1}\"", pen.colour, pen.opacity);
  }
  shapes += "/>\n";
}

void Sketch::Oval(Vec2 middle, Vec2 radius, std::string_view colour) {
  shapes += Format("<ellipse transform=\"translate({0})\" rx=\"{1}\" ry=\"{2}\" fill=\"{3}\"/>\n", At(middle),
                   radius.x * stepsPerUnit, radius.y * stepsPerUnit, colour);
}

void Sketch::Gradient(const char* name, std::string_view kind, std::string_view place,
                      std::initializer_list<std::pair<const char*, std::string>> steps) {
  gradients += Format("<{0}Gradient id=\"{1}\" {2}>", kind, name, place);
  for (auto& [at, colour] : steps) gradients += Format("<stop offset=\"{0}\" stop-color=\"{1}\"/>", at, colour);
  gradients += Format("</{0}Gradient>", kind);
}

std::string Sketch::Finish() const {
  return Format("<defs>{0}</defs><g transform=\"scale({1})\">{2}</g>", gradients, pixelsPerUnit / stepsPerUnit, shapes);
}

}  // namespace Drevan

#include "engine/draw/rows.h"

#include "engine/base/random.h"

namespace Engine {

// Several pixels at once must give just what one after the other does: for lights, clear and solid pixels, all tints,
// places between pixels, and rows of any length.
TEST(Rows, FastOnesShowTheSame) {
  Random chance(7);
  const auto pixel = [&] {
    const int alpha = chance.Int(0, 4) ? chance.Int(0, 256) : chance.Int(0, 2) * 255;
    return ToPixel({std::uint8_t(chance.Int(0, 256)), std::uint8_t(chance.Int(0, 256)),
                    std::uint8_t(chance.Int(0, 256)), std::uint8_t(alpha)});
  };
  Bitmap page(80, 60), layer(40, 1);
  for (int round = 0; round < 3000; round++) {
    for (Pixel& one : page.pixels) one = pixel();
    for (Pixel& one : layer.pixels) one = pixel();
    Bitmap plain(40, 1);
    for (Pixel& one : plain.pixels) one = pixel();
    Bitmap fast = plain;
    const int count = chance.Int(0, 41), first = chance.Int(0, 2000);
    const Pixel colour = chance.Int(0, 3) == 0 ? ~Pixel(0) : chance.Int(0, 2) ? pixel() : pixel() & 0xffffff;
    const Track track{chance.Int(0, 20 << 16), chance.Int(0, 20 << 16), chance.Int(0, 90000), chance.Int(0, 50000)};
    Gradient colours;
    for (int i = 0; i < 4; i++)
      colours.step[i] = chance.Float(-9, 9), colours.row[i] = chance.Float(-90, 90),
      colours.at[i] = chance.Float(0, 255);
    const unsigned share = unsigned(chance.Int(0, 256));

    const auto both = [&](auto draw) {
      draw(PlainRows(), plain.Row(0)), draw(FastRows(), fast.Row(0));
      return plain.pixels == fast.pixels;
    };
    ASSERT_TRUE(both([&](auto rows, Pixel* to) { rows.Fill(to, count, colour); })) << std::hex << colour;
    ASSERT_TRUE(both([&](auto rows, Pixel* to) { rows.Copy(to, count, layer.Row(0)); }));
    ASSERT_TRUE(both([&](auto rows, Pixel* to) { rows.Sample(to, count, page, track, colour); })) << std::hex << colour;
    ASSERT_TRUE(both([&](auto rows, Pixel* to) { rows.Cover(to, count, layer.Row(0), share); })) << share;
    ASSERT_TRUE(both([&](auto rows, Pixel* to) { rows.Fill(to, count, colours, first); }));
  }
}

}  // namespace Engine

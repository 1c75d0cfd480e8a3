#pragma once

#include "engine/draw/bitmap.h"

namespace Engine {

// What the processor does to the pixels of a row when no card draws. Colours without alpha are lights, which are added.

// Where a row of a picture lies on its page: the first pixel and the step to the next, in 1/65536 pixels.
struct Track {
  int u, v, du, dv;
};

// A colour that changes evenly: red, green, blue and alpha, from 0 to 255, in the middle of pixel x are
// (x + 0.5) * step + row + at.
struct Gradient {
  float step[4], row[4], at[4];
};

// The way for every processor.
struct PlainRows {
  static void Fill(Pixel* to, int count, Pixel colour);
  static void Fill(Pixel* to, int count, const Gradient& colours, int x);
  // Pixel upon pixel.
  static void Copy(Pixel* to, int count, const Pixel* from);
  // Each pixel is mixed from the four that its place on the page lies between.
  static void Sample(Pixel* to, int count, const Bitmap& page, Track track, Pixel colour);
  // A layer that is laid over the row, faded to share / 255. Its lights may be stronger than its alpha allows.
  static void Cover(Pixel* to, int count, const Pixel* layer, unsigned share);
};

#ifdef __SSE2__
// Several pixels at once, to the same result.
struct FastRows {
  static void Fill(Pixel* to, int count, Pixel colour);
  static void Fill(Pixel* to, int count, const Gradient& colours, int x);
  static void Copy(Pixel* to, int count, const Pixel* from);
  static void Sample(Pixel* to, int count, const Bitmap& page, Track track, Pixel colour);
  static void Cover(Pixel* to, int count, const Pixel* layer, unsigned share);
};
#else
using FastRows = PlainRows;
#endif

}  // namespace Engine

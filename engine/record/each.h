#pragma once

// ENGINE_EACH(m, t, a, b, c) becomes m(t, a) m(t, b) m(t, c), for up to 96 items. Sixteen are done in one go; the
// others wait behind a macro that only the next scan expands.
// clang-format off
#define ENGINE_EACH(m, t, ...) __VA_OPT__(ENGINE_SCANS(ENGINE_EACH_1(m, t, __VA_ARGS__)))
#define ENGINE_SCANS(...) ENGINE_SCAN(ENGINE_SCAN(ENGINE_SCAN(ENGINE_SCAN(__VA_ARGS__))))
#define ENGINE_SCAN(...) __VA_ARGS__
#define ENGINE_EACH_1(m, t, a, ...) m(t, a) __VA_OPT__(ENGINE_EACH_2(m, t, __VA_ARGS__))
#define ENGINE_EACH_2(m, t, a, ...) m(t, a) __VA_OPT__(ENGINE_EACH_3(m, t, __VA_ARGS__))
#define ENGINE_EACH_3(m, t, a, ...) m(t, a) __VA_OPT__(ENGINE_EACH_4(m, t, __VA_ARGS__))
#define ENGINE_EACH_4(m, t, a, ...) m(t, a) __VA_OPT__(ENGINE_EACH_5(m, t, __VA_ARGS__))
#define ENGINE_EACH_5(m, t, a, ...) m(t, a) __VA_OPT__(ENGINE_EACH_6(m, t, __VA_ARGS__))
#define ENGINE_EACH_6(m, t, a, ...) m(t, a) __VA_OPT__(ENGINE_EACH_7(m, t, __VA_ARGS__))
#define ENGINE_EACH_7(m, t, a, ...) m(t, a) __VA_OPT__(ENGINE_EACH_8(m, t, __VA_ARGS__))
#define ENGINE_EACH_8(m, t, a, ...) m(t, a) __VA_OPT__(ENGINE_EACH_9(m, t, __VA_ARGS__))
#define ENGINE_EACH_9(m, t, a, ...) m(t, a) __VA_OPT__(ENGINE_EACH_10(m, t, __VA_ARGS__))
#define ENGINE_EACH_10(m, t, a, ...) m(t, a) __VA_OPT__(ENGINE_EACH_11(m, t, __VA_ARGS__))
#define ENGINE_EACH_11(m, t, a, ...) m(t, a) __VA_OPT__(ENGINE_EACH_12(m, t, __VA_ARGS__))
#define ENGINE_EACH_12(m, t, a, ...) m(t, a) __VA_OPT__(ENGINE_EACH_13(m, t, __VA_ARGS__))
#define ENGINE_EACH_13(m, t, a, ...) m(t, a) __VA_OPT__(ENGINE_EACH_14(m, t, __VA_ARGS__))
#define ENGINE_EACH_14(m, t, a, ...) m(t, a) __VA_OPT__(ENGINE_EACH_15(m, t, __VA_ARGS__))
#define ENGINE_EACH_15(m, t, a, ...) m(t, a) __VA_OPT__(ENGINE_EACH_16(m, t, __VA_ARGS__))
#define ENGINE_EACH_16(m, t, a, ...) m(t, a) __VA_OPT__(ENGINE_EACH_AGAIN ENGINE_EACH_LATER (m, t, __VA_ARGS__))
#define ENGINE_EACH_AGAIN() ENGINE_EACH_1
#define ENGINE_EACH_LATER ()
// clang-format on

#include "base/MathTables.h"

namespace MOBA {
namespace {

constexpr double kHalfPi = 1.5707963267948966;

constexpr double Sine(double x) {
    double term = x, sum = x;
    for (int k = 2; k < 24; k += 2) {
        term *= -x * x / (k * (k + 1));
        sum += term;
    }
    return sum;
}

/// Newton's method. `root` is a first guess that is not too low; every step lowers it.
constexpr double SquareRoot(double x, double root) {
    if (x == 0) return 0;
    for (double next = (root + x / root) / 2; next < root; next = (root + x / root) / 2)
        root = next;
    return root;
}

struct InverseTables {
    std::array<int16_t, 10001> asin{}, acos{};
};

/// Computes each entry from the one before: the sine of the small angle between the two is known,
/// and a few terms of the arcsine series give that angle.
constexpr InverseTables kInverse = [] {
    // The conversion to single precision is part of the rules: it decides the last digit.
    const auto entry = [](double angle) {
        return static_cast<int16_t>(static_cast<float>(angle) * 10000.0);
    };
    InverseTables tables;
    double angle = 0, sine = 0, cosine = 1;
    for (int i = 0; i <= 10000; ++i) {
        const double nextSine = static_cast<float>(i) / 10000.0f;
        const double nextCosine = SquareRoot(1 - nextSine * nextSine, cosine);
        const double step = nextSine * cosine - sine * nextCosine;
        const double square = step * step;
        angle += step * (1 + square * (1 / 6.0 + square * (3 / 40.0 + square * 5 / 112.0)));
        tables.asin[i] = entry(angle);
        tables.acos[i] = entry(kHalfPi - angle);
        sine = nextSine;
        cosine = nextCosine;
    }
    return tables;
}();

}  // namespace

constexpr std::array<int16_t, 901> MathSin::tables = [] {
    std::array<int16_t, 901> table{};
    for (int i = 0; i <= 900; ++i)
        table[i] = static_cast<int16_t>(Sine(i * kHalfPi / 900) * 10000 + 0.5);
    return table;
}();
constexpr std::array<int16_t, 10001> MathAsin::tables = kInverse.asin;
constexpr std::array<int16_t, 10001> MathAcos::tables = kInverse.acos;

}  // namespace MOBA

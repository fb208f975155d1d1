#include "spare/geometry/Math2d.h"

namespace Math2d {
namespace {
constexpr float ToRadians = 0.017453292f;

// The weighted mean of the four cells around a position. Beyond the last row and column, the border cells continue.
float Sample(const Grid& grid, float row, float column) {
    int m = int(row), n = int(column);
    float u = row - float(m), v = column - float(n);
    int below = std::min(m + 1, grid.GetLength(0) - 1), right = std::min(n + 1, grid.GetLength(1) - 1);
    return (1 - u) * (1 - v) * grid[{m, n}] + u * (1 - v) * grid[{below, n}] + (1 - u) * v * grid[{m, right}] + u * v * grid[{below, right}];
}

Grid GaussianCore(float dev, int r) {
    Grid core({2 * r + 1, 2 * r + 1});
    float sum = 0;
    Grid::ForEachIndex(core.Lengths(), [&](Grid::Index i) {
        int distance = (i[0] - r) * (i[0] - r) + (i[1] - r) * (i[1] - r);
        core[i] = 1 / (6.2831855f * dev * dev) * std::pow(2.71828f, -float(distance) / (2 * dev * dev));
        sum += core[i];
    });
    Grid::ForEachIndex(core.Lengths(), [&](Grid::Index i) { core[i] /= sum; });
    return core;
}

void Blur(Grid& array, const Grid& core, int r, bool isCircle) {
    int rows = array.GetLength(0), columns = array.GetLength(1), center = rows / 2;
    for (int row = r; row < rows - r; ++row) {
        for (int column = r; column < columns - r; ++column) {
            int away = (row - center) * (row - center) + (column - center) * (column - center);
            if (isCircle && (center - r) * (center - r) < away) continue;
            float value = 0;
            Grid::ForEachIndex(core.Lengths(), [&](Grid::Index i) { value += core[i] * array[{row + i[0] - r, column + i[1] - r}]; });
            array[{row, column}] = value;
        }
    }
}
}  // namespace

std::future<Grid> ZoomBilinearInterpAsync(Grid array_In, int newWidth, int newHeight) {
    return std::async(std::launch::async, [in = std::move(array_In), newWidth, newHeight] {
        Grid out({newHeight, newWidth});
        float scaleX = float(newHeight) / float(in.GetLength(0)), scaleY = float(newWidth) / float(in.GetLength(1));
        Grid::ForEachIndex(out.Lengths(), [&](Grid::Index i) {
            float x = float(i[0]) / scaleX, y = float(i[1]) / scaleY;
            bool isInside = int(x) < in.GetLength(0) - 1 && int(y) < in.GetLength(1) - 1;
            out[i] = isInside ? Sample(in, x, y) : in[{int(x), int(y)}];
        });
        return out;
    });
}

std::future<Grid> BilinearInterp(Grid array, int length_0, int length_1) {
    return std::async(std::launch::async, [in = std::move(array), length_0, length_1] {
        Grid out({length_0, length_1});
        float scale0 = float(in.GetLength(0)) / float(length_0), scale1 = float(in.GetLength(1)) / float(length_1);
        Grid::ForEachIndex(out.Lengths(), [&](Grid::Index i) { out[i] = Sample(in, scale0 * float(i[0]), scale1 * float(i[1])); });
        return out;
    });
}

void GaussianBlur(Grid& array, float dev, int r, bool isCircle) { Blur(array, GaussianCore(dev, r), r, isCircle); }

std::future<void> GaussianBlurAsync(Grid& array, float dev, int r, bool isCircle) {
    return std::async(std::launch::async, [&array, dev, r, isCircle] { GaussianBlur(array, dev, r, isCircle); });
}

float ParabolaGetHeight(float angle, float v, float x) {
    float a = angle * ToRadians, across = v * std::cos(a);
    return x * std::tan(a) - 4.9f * x * x / (across * across);
}

float ParabolaGetMaxDis(float v, float angle) {
    float a = angle * ToRadians;
    return std::cos(a) * (2 * v * v * std::sin(a)) / 9.8f;
}

float ParabolaGetAngle(Vector3 start, Vector3 end, float v) {
    return std::asin(glm::distance(start, end) * 9.8f / (v * v)) * 57.29578f * 0.5f;
}

float ParabolaGetDis(float v, float angle, float height) {
    float a = angle * ToRadians, up = v * std::sin(a);
    float d = up * up - 19.6f * height;
    if (d < 0) return 0;
    return std::cos(a) * v * std::max((std::sqrt(d) - up) / -9.8f, (-up - std::sqrt(d)) / -9.8f);
}

bool SegmentIntersection(Vector2& intersection, Vector2 p0, Vector2 p1, Vector2 q0, Vector2 q1) {
    auto cross = [](Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; };
    intersection = {0, 0};
    Vector2 p = p1 - p0, q = q1 - q0;
    float turn = cross(p, q);
    if (turn == 0) return false;
    float alongP = cross(q0 - p0, q) / turn, alongQ = cross(q0 - p0, p) / turn;
    if (std::min(alongP, alongQ) < 0 || std::max(alongP, alongQ) > 1) return false;
    intersection = p0 + p * alongP;
    return true;
}

bool IsPointInsidePolygon(Vector2 p, const std::vector<Vector2>& poly, bool containEdge) {
    constexpr double Pi = 3.14159265358979323846;
    double turns = 0;  // sum of the angles between neighbouring corners, as seen from p
    for (size_t i = 0; i < poly.size(); ++i) {
        Vector2 a = poly[i], b = poly[(i + poly.size() - 1) % poly.size()];
        bool isBetween = (a.x - p.x) * (p.x - b.x) >= 0 && (a.y - p.y) * (p.y - b.y) >= 0;
        if (isBetween && (p.x - a.x) * (b.y - a.y) == (p.y - a.y) * (b.x - a.x)) return containEdge;
        double angle = std::atan2(double(a.y - p.y), double(a.x - p.x)) - std::atan2(double(b.y - p.y), double(b.x - p.x));
        turns += angle >= Pi ? angle - 2 * Pi : angle <= -Pi ? angle + 2 * Pi : angle;
    }
    return std::nearbyint(turns / Pi) != 0;
}
}  // namespace Math2d

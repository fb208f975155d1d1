#include "engine/render/BuiltInPictures.h"

Picture BuiltInPictures::BeltMarks() {
    constexpr int Size = 64, Fine = 4;
    Picture picture(Size, Size);
    picture.repeat = picture.mips = true;
    for (int y = 0; y < Size; ++y)
        for (int x = 0; x < Size; ++x) {
            int hits = 0;
            for (int i = 0; i < Fine * Fine; ++i) {
                float across = std::abs((float(x) + (float(i % Fine) + 0.5f) / Fine) / Size - 0.5f), along = (float(y) + (float(i / Fine) + 0.5f) / Fine) / Size;
                hits += across < 0.34f && std::abs(along - (0.62f - across * 0.62f)) < 0.075f;
            }
            constexpr int belt[3] = {0x41, 0x61, 0x8a}, mark[3] = {0x71, 0x99, 0xcb};
            uint8_t* pixel = picture.Pixels() + (y * Size + x) * 4;
            for (int k = 0; k < 3; ++k) pixel[k] = uint8_t(belt[k] + (mark[k] - belt[k]) * hits / (Fine * Fine));
            pixel[3] = 255;
        }
    return picture;
}

Picture BuiltInPictures::SoftShade() {
    constexpr int Size = 64;
    Picture picture(Size, Size);
    for (int y = 0; y < Size; ++y)
        for (int x = 0; x < Size; ++x) {
            float dx = (float(x) + 0.5f) / (Size / 2) - 1, dy = (float(y) + 0.5f) / (Size / 2) - 1;
            float inward = (1 - std::sqrt(dx * dx + dy * dy)) * ShadeReach;
            constexpr float way[5] = {0, 0.2475f, 0.4725f, 0.6525f, 1}, dark[5] = {0, 0.154f, 0.44f, 0.55f, 0.55f};
            float d = 0;
            for (int i = 0; i < 4; ++i)
                if (inward > way[i]) d = Math::Lerp(dark[i], dark[i + 1], std::min(1.0f, (inward - way[i]) / (way[i + 1] - way[i])));
            uint8_t* pixel = picture.Pixels() + (y * Size + x) * 4;
            constexpr float tint[3] = {1, 0.88f, 0.75f};  // darkens red most and blue least, so the shade is slightly blue
            for (int k = 0; k < 3; ++k) pixel[k] = uint8_t((1 - std::pow(1 - d * tint[k], 1 / 2.2f)) * 255 + 0.5f);
            pixel[3] = 255;
        }
    return picture;
}

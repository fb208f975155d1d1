#pragma once
// Languages, with the numbers that are saved.
enum class SystemLanguage {
    Arabic = 1, Chinese = 6, Czech = 7, Danish = 8, Dutch = 9, English = 10, French = 14, German = 15, Hungarian = 18, Indonesian = 20, Italian = 21,
    Japanese = 22, Korean = 23, Polish = 27, Portuguese = 28, Russian = 30, Slovak = 32, Spanish = 34, Thai = 36, Turkish = 37, Vietnamese = 39,
    ChineseSimplified = 40, ChineseTraditional = 41,
};

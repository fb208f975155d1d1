#include "engine/storage/Cipher.h"

#include <gtest/gtest.h>

namespace {
const std::string SecretKey = "abcdefghijklmnopqrstuvwxyz012345";
}

TEST(CipherTest, MatchesResultsOfOtherPrograms) {
    EXPECT_EQ(Cipher::Encipher("salmon & Jakobsmuschel ä", SecretKey), "+/gYE47d1XVrnu6H21cTKX0tbDA3GX55khjI6h5nILY=");
    // The AES standard's example for a key of 32 bytes. The text fills one block, and a block of padding follows.
    std::string key, text;
    for (int i = 0; i < 32; ++i) key += char(i);
    for (int i = 0; i < 16; ++i) text += char(i * 0x11);
    std::string enciphered = Cipher::Encipher(text, key);
    EXPECT_EQ(enciphered.substr(0, 21), "jqK3ylFnRb/q/EmQS0lgi") << enciphered;
    EXPECT_EQ(Cipher::Decipher(enciphered, key), text);
    EXPECT_EQ(Cipher::Md5(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(Cipher::Md5("message digest"), "f96b697d7cb7938d525a2f31aaf161d0");
}

TEST(CipherTest, DeciphersTextsOfEveryLength) {
    for (std::size_t length = 0; length < 70; ++length) {
        std::string text(length, char(length));
        EXPECT_EQ(Cipher::Decipher(Cipher::Encipher(text, SecretKey) + "\n", SecretKey), text);
    }
}

TEST(CipherTest, RefusesDamagedTextsAndWrongKeys) {
    std::string good = Cipher::Encipher("{\"a\":1}", SecretKey);
    const std::string hostile[] = {"", "=", "====", "{\"a\":1}", good.substr(1), good.substr(4), good + good.substr(0, 4), good.substr(0, good.size() - 3) + "===",
                                   std::string(24, '\0'), "ä" + good};
    for (const std::string& text : hostile) EXPECT_THROW(Cipher::Decipher(text, SecretKey), std::runtime_error) << text;
    EXPECT_THROW(Cipher::Decipher(good, "012345" + SecretKey.substr(6)), std::runtime_error);
    EXPECT_THROW(Cipher::Decipher(good, "short"), std::runtime_error);
    EXPECT_THROW(Cipher::Encipher("x", ""), std::runtime_error);
}

#include "engine/storage/Cipher.h"

#include <openssl/evp.h>

namespace {
const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }
unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

std::string Run(std::string_view text, std::string_view key, bool isEnciphering) {
    const EVP_CIPHER* kind = key.size() == 16 ? EVP_aes_128_ecb() : key.size() == 24 ? EVP_aes_192_ecb() : key.size() == 32 ? EVP_aes_256_ecb() : nullptr;
    if (!kind) throw std::runtime_error("the cipher's key has the wrong length");
    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    std::string result(text.size() + 16, '\0');
    int length = 0, rest = 0;
    bool isGood = EVP_CipherInit_ex(context.get(), kind, nullptr, Bytes(key), nullptr, isEnciphering) == 1 &&
                  EVP_CipherUpdate(context.get(), Bytes(result), &length, Bytes(text), int(text.size())) == 1 &&
                  EVP_CipherFinal_ex(context.get(), Bytes(result) + length, &rest) == 1;
    if (!isGood) throw std::runtime_error("the text can't be deciphered with this key");
    result.resize(std::size_t(length + rest));
    return result;
}
}  // namespace

std::string Cipher::Encipher(std::string_view text, std::string_view key) {
    std::string blocks = Run(text, key, true);
    std::string letters(blocks.size() / 3 * 4 + 5, '\0');
    letters.resize(std::size_t(EVP_EncodeBlock(Bytes(letters), Bytes(blocks), int(blocks.size()))));
    return letters;
}

std::string Cipher::Decipher(std::string_view enciphered, std::string_view key) {
    // Remove a line break that an editor may have added.
    while (!enciphered.empty() && std::isspace(static_cast<unsigned char>(enciphered.back()))) enciphered.remove_suffix(1);
    std::size_t padding = 0;
    while (padding < enciphered.size() && enciphered[enciphered.size() - 1 - padding] == '=') ++padding;
    std::string blocks(enciphered.size() / 4 * 3 + 4, '\0');
    int length = EVP_DecodeBlock(Bytes(blocks), Bytes(enciphered), int(enciphered.size()));
    if (length <= 0 || padding > 2) throw std::runtime_error("the text is not enciphered");
    blocks.resize(std::size_t(length) - padding);
    return Run(blocks, key, false);
}

std::string Cipher::Md5(std::string_view bytes) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    if (EVP_Digest(bytes.data(), bytes.size(), digest, &length, EVP_md5(), nullptr) != 1) throw std::runtime_error("MD5 isn't available");
    std::string text;
    for (unsigned i = 0; i < length; ++i) text += fmt::format("{:02x}", digest[i]);
    return text;
}

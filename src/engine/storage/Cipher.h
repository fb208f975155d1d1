#pragma once
// Enciphers texts, and computes digests. Enciphering only keeps curious players from reading a text, because the key ships with the game.
#include <string>
#include <string_view>

namespace Cipher {
// AES in 16-byte blocks that don't depend on each other, with PKCS7 padding, written as Base64. The key has 16, 24 or 32 bytes. Throws
// std::runtime_error for a key of another length and, in nearly all cases, for a text that wasn't enciphered with this key.
std::string Encipher(std::string_view text, std::string_view key);
std::string Decipher(std::string_view enciphered, std::string_view key);

std::string Md5(std::string_view bytes);  // 32 lower-case hexadecimal digits
}  // namespace Cipher

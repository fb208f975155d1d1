#pragma once
// The form in which some files are stored, and digests. It keeps a curious player from reading a file, no more: the key
// ships with the game.
#include <string>
#include <string_view>

namespace Cipher {
// AES in 16-byte blocks that don't depend on each other, PKCS7 at the end, written as Base64. The key has 16, 24 or 32
// bytes. Throws std::runtime_error for any other key, and for a text that this key didn't make.
std::string Encipher(std::string_view text, std::string_view key);
std::string Decipher(std::string_view enciphered, std::string_view key);

std::string Md5(std::string_view bytes);  // 32 lower-case hexadecimal digits
}  // namespace Cipher

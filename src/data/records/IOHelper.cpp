#include "data/records/IOHelper.h"

#include <filesystem>

#include "engine/assets/Settings.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Files.h"

static const std::string& Secret() { return Settings::Text("files.APP_SECRET"); }
static std::string ReadOrThrow(const std::string& path) {
    auto bytes = FileSteps::ReadWhole(path);
    if (!bytes) throw std::runtime_error(path + " can't be read");
    return std::move(*bytes);
}

void IOHelper::Write(const std::string& fileName, const std::string& text) { FileSteps::Replace(fileName, Cipher::Encipher(text, Secret())); }
std::string IOHelper::Read(const std::string& fileName) { return Cipher::Decipher(ReadOrThrow(fileName), Secret()); }

void IOHelper::WriteText(const std::string& fileName, const std::string& text) {
    try {
        FileSteps::Replace(fileName, text);
    } catch (const std::system_error& e) {
        Log::Error("Failed to write to file: {}", e.what());
    }
}
std::string IOHelper::ReadFromPath(const std::string& fileName) { return ReadOrThrow(fileName); }
void IOHelper::CreateAssetBundle(const std::string& fileName, std::string_view data) {
    if (std::filesystem::exists(fileName)) return;
    if (size_t slash = fileName.rfind('/'); slash != std::string::npos) FileSteps::MakeFolder(fileName.substr(0, slash));
    FileSteps::Replace(fileName, data);
}

std::string IOHelper::md5file(const std::string& file) {
    try {
        return Cipher::Md5(ReadOrThrow(file));
    } catch (const std::exception& e) {
        throw std::runtime_error(fmt::format("md5file() fail, error:{}", e.what()));
    }
}

/*
 * Reads and writes whole files and converts between bytes and text. Reads go through readFile,
 * which gives none on failure, and each caller turns that into a log entry, an empty text or a
 * Fault. WriteBytes, which SaveLog uses too, reports failure by its result, while the other
 * writers go through the local write, which throws. CreateXML and LoadXML put APP_PATH_D before
 * the name, so it must be set before they are called.
 */
#include "core/helpers/file_helper.h"

#include "core/diagnostics/log.h"
#include "core/game_config.h"
#include "core/text/encodings.h"
#include "core/text/md5.h"
#include "engine/base/files.h"

#include <fmt/format.h>

#include <fstream>
#include <sstream>

namespace fs = std::filesystem;

// Opening the stream empties an existing file, so the old content is gone even if the write then
// fails.
static void write(const Text& path, std::span<const uint8_t> bytes)
{
    std::ofstream file(path, std::ios::binary);
    file.write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
    // Flushing pushes the buffered bytes out now. A failed open or write also shows here, since
    // the stream keeps its error state.
    if (!file.flush())
        throw Fault("can't write " + path);
}

// Borrows the text's memory without a copy, so the text must outlive the span.
static std::span<const uint8_t> bytesOf(const Text& text)
{
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

bool FileHelper::WriteBytes(const Text& filePath, const Bytes& bytes)
{
    // A path without a slash is not written but logged as a failure.
    const bool hasFolder = filePath.find('/') != Text::npos;
    if (hasFolder && replaceFile(filePath, asText(bytes)))
        return true;
    LoggerHelper::Error("WriteBytes--->>can't write " + filePath);
    return false;
}

std::optional<Bytes> FileHelper::ReadBytes(const Text& filePath)
{
    std::optional<Bytes> bytes = readFile(filePath);
    if (!bytes)
        LoggerHelper::Error("ReadBytes--->>can't read " + filePath);
    return bytes;
}

void FileHelper::CreateDirectory(const Text& path)
{
    if (!path.empty())
        fs::create_directories(path);
}

bool FileHelper::IsDirectoryExists(const Text& path)
{
    return fs::is_directory(path);
}

bool FileHelper::IsFileExists(const Text& path)
{
    // With an error code, a failed lookup counts as "no file" instead of throwing.
    std::error_code missing;
    return fs::is_regular_file(path, missing);
}

void FileHelper::SaveLog(const Text& log)
{
    WriteBytes(GameConfigManager::APP_PATH_D + "cache/PlayerLog.txt", {log.begin(), log.end()});
}

int64_t FileHelper::GetFileLength(const Text& url)
{
    std::error_code missing;
    const auto length = fs::file_size(url, missing);
    return missing ? 0 : int64_t(length);
}

Text FileHelper::GetFileText(const Text& url)
{
    const std::optional<Bytes> bytes = readFile(url);
    return bytes ? decodeText(*bytes) : Text();
}

List<Text> FileHelper::GetFileLines(const Text& url)
{
    List<Text> lines;
    std::istringstream text(GetFileText(url));
    for (Text line; std::getline(text, line);) {
        // getline cuts at \n alone, so the \r of a Windows line end is dropped here: "a\r\nb\n"
        // gives "a" and "b", with no empty line at the end.
        if (line.ends_with('\r'))
            line.pop_back();
        lines.add(line);
    }
    return lines;
}

void FileHelper::WriteFileText(const Text& url, const Text& text)
{
    if (fs::exists(url))
        write(url, bytesOf(text));
}

void FileHelper::DeleteFile(const Text& url)
{
    // The check is true for regular files alone, so a folder of this name stays.
    if (IsFileExists(url))
        fs::remove(url);
}

Text FileHelper::ConvertToFileSizeString(int32_t current, int32_t total)
{
    // The total picks the unit for both numbers, and the division drops the remainder: 500 of
    // 12288 gives "0 / 12 KB".
    return total > 1023 ? fmt::format("{} / {} KB", current / 1024, total / 1024)
                        : fmt::format("{} / {} B", current, total);
}

void FileHelper::SaveStreamToFile(const Text& path, const Ref<Stream>& ms)
{
    // Writes from the stream's position to its end. A position of 12 in 10 bytes is cut to 10, as
    // subspan must not start past the end, and the file becomes empty.
    write(path, std::span(ms->bytes).subspan(std::min(ms->position, ms->bytes.size())));
}

Text FileHelper::GetMD5HashHex(const Text& input)
{
    return md5(input);
}

void GameStateXML::CreateXML(const Text& _FileName, const Text& _data)
{
    const Text path = GameConfigManager::APP_PATH_D + _FileName;
    LoggerHelper::Debug(path);
    write(path, bytesOf(_data));
}

Text GameStateXML::LoadXML(const Text& _FileName)
{
    const Text path = GameConfigManager::APP_PATH_D + _FileName;
    const std::optional<Bytes> bytes = readFile(path);
    if (!bytes)
        throw Fault("no file " + path);
    return decodeText(*bytes);
}

Text GameStateXML::UTF8ByteArrayToString(const Bytes& characters)
{
    return decodeText(characters);
}

Bytes GameStateXML::StringToUTF8ByteArray(const Text& pXmlString)
{
    return encodeText(pXmlString);
}

Text GameStateXML::SerializeObject(const Value&, const Text&)
{
    return {};
}

Value GameStateXML::DeserializeObject(const Text&, const Text&)
{
    return {};
}

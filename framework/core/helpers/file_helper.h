#pragma once

#include "engine/names.h"

// Whole files, read and written in one go.
class FileHelper {
public:
    // These two log what goes wrong. Writing makes missing folders; where it fails, the old file
    // stays as it was.
    static bool WriteBytes(const Text& filePath, const Bytes& bytes);
    static std::optional<Bytes> ReadBytes(const Text& filePath);

    static void CreateDirectory(const Text& path);
    static bool IsDirectoryExists(const Text& path);
    static bool IsFileExists(const Text& path);
    static void SaveLog(const Text& log);  // replaces the content of PlayerLog.txt

    // A missing file counts as empty, and WriteFileText never creates one.
    static int64_t GetFileLength(const Text& url);
    static Text GetFileText(const Text& url);
    static List<Text> GetFileLines(const Text& url);
    static void WriteFileText(const Text& url, const Text& text);
    static void DeleteFile(const Text& url);

    static Text ConvertToFileSizeString(int32_t current, int32_t total);  // "3 / 12 KB"
    static void SaveStreamToFile(const Text& path, const Ref<Stream>& ms);
    static Text GetMD5HashHex(const Text& input);
};

// Text files in the writable folder.
class GameStateXML {
public:
    static void CreateXML(const Text& _FileName, const Text& _data);
    static Text LoadXML(const Text& _FileName);  // throws a Fault if the file is missing
    static Text UTF8ByteArrayToString(const Bytes& characters);
    static Bytes StringToUTF8ByteArray(const Text& pXmlString);

    // These return an empty text and none. Scripts may replace them.
    static Text SerializeObject(const Value& pObject, const Text& typeName);
    static Value DeserializeObject(const Text& pXmlizedString, const Text& myType);
};

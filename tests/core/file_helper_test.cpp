/*
 * Checks FileHelper on real files in a temporary folder: what is written comes back whole, and
 * missing files give empty answers.
 */
#include "core/helpers/file_helper.h"

#include "tests/kit/temporary_folder.h"

#include <gtest/gtest.h>

namespace {

TEST(Files, AreReadAndWrittenWhole)
{
    const TemporaryFolder folder;
    // The folders in between don't exist yet, so WriteBytes has to make them.
    const Text path = folder.path + "/deep/er/file.txt";
    FileHelper::WriteBytes(path, {'a', '\n', 'b'});
    EXPECT_EQ(FileHelper::ReadBytes(path), (Bytes{'a', '\n', 'b'}));
    EXPECT_EQ(FileHelper::GetFileLines(path).size(), 2);
    EXPECT_EQ(FileHelper::GetFileLength(path), 3);
    FileHelper::WriteFileText(path, "shorter");
    EXPECT_EQ(FileHelper::GetFileText(path), "shorter");
    FileHelper::DeleteFile(path);

    EXPECT_EQ(FileHelper::ReadBytes(path), std::nullopt);
    EXPECT_EQ(FileHelper::GetFileText(path), "");
    EXPECT_EQ(FileHelper::GetFileLength(path), 0);
    // WriteFileText doesn't bring back a missing file, and WriteBytes ignores a path without a
    // folder.
    FileHelper::WriteFileText(path, "text");
    EXPECT_FALSE(std::filesystem::exists(path));
    FileHelper::WriteBytes("nofolder", {});
    EXPECT_FALSE(std::filesystem::exists("nofolder"));
}

TEST(Files, ShowTheirSizeInBytesOrKilobytes)
{
    EXPECT_EQ(FileHelper::ConvertToFileSizeString(512, 1023), "512 / 1023 B");
    // The second number picks the unit. From 1024 on both are divided and cut, so 2047 becomes 1.
    EXPECT_EQ(FileHelper::ConvertToFileSizeString(2047, 1024), "1 / 1 KB");
}

}

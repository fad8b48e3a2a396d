/*
 * Splits a file into its comment lines and a set of the others, and when recording writes it anew
 * with the comments gathered at the top and the found lines below in their given order.
 */
#include "tests/kit/recorded.h"

#include "engine/base/files.h"

#include <fstream>

std::set<Text> recordedLines(const Text& path, const std::vector<Text>& found)
{
    Text head;
    std::set<Text> lines;
    std::ifstream file(path);
    for (Text line; std::getline(file, line);)
        if (line.starts_with('#'))
            head += line + "\n";
        else
            lines.insert(line);
    if (!std::getenv("RECORD"))
        return lines;

    for (const Text& line : found)
        head += line + "\n";
    replaceFile(path, head);
    return {found.begin(), found.end()};
}

#include "engine/base/files.h"
#include "tests/kit/kit_test.h"

#include <filesystem>
#include <regex>

namespace {

namespace fs = std::filesystem;

Text textOf(const fs::path& path)
{
    const Bytes content = readFile(path).value();
    return {content.begin(), content.end()};
}

std::vector<fs::path> pages()
{
    std::vector<fs::path> pages{"README.md"};
    for (const fs::directory_entry& file : fs::directory_iterator("docs"))
        if (file.path().extension() == ".md")
            pages.push_back(file.path());
    return pages;
}

// Returns the files of this repository that a page links to, each with the place in the text behind
// its link.
std::vector<std::pair<fs::path, size_t>> linksOf(const fs::path& page, const Text& text)
{
    static const std::regex link(R"(\]\(([^)#: ]+)(#[^)]*)?\))");
    std::vector<std::pair<fs::path, size_t>> links;
    for (std::sregex_iterator found(text.begin(), text.end(), link), end; found != end; ++found)
        links.emplace_back((page.parent_path() / found->str(1)).lexically_normal(),
                           found->position() + found->length());
    return links;
}

TEST(Documentation, LinksToWhatIsThere)
{
    for (const fs::path& page : pages())
        for (const auto& [target, place] : linksOf(page, textOf(page)))
            EXPECT_TRUE(fs::exists(target)) << page << " links to " << target;
}

// A piece of code on these pages must stand in the source that the page has linked to last before
// it. Pieces without a language are commands, which aren't compared.
TEST(Documentation, ShowsCodeAsItIs)
{
    static const std::regex code(R"(\n```[a-z]+\n([^`]+)```)");
    const std::pair<const char*, int> quoting[] = {{"docs/adding_a_feature.md", 3},
                                                   {"docs/testing.md", 3},
                                                   {"docs/sandbox.md", 3},
                                                   {"docs/windows.md", 2},
                                                   {"docs/activities.md", 1}};
    for (const auto& [page, least] : quoting) {
        const Text text = textOf(page);
        const auto links = linksOf(page, text);
        int excerpts = 0;
        for (std::sregex_iterator found(text.begin(), text.end(), code), end; found != end;
             ++found) {
            fs::path source;
            for (const auto& [target, place] : links)
                if (place < size_t(found->position()) && target.extension() != ".md")
                    source = target;
            EXPECT_NE(textOf(source).find(found->str(1)), Text::npos)
                << page << ": " << source << " has no\n"
                << found->str(1);
            ++excerpts;
        }
        EXPECT_GE(excerpts, least) << page;
    }
}

// docs/architecture.md says how many includes run up between subjects. Whoever removes one of them
// corrects the number there.
TEST(Documentation, CountsTheIncludesThatRunUp)
{
    Text counted;
    if (FILE* const program = popen("tools/order", "r")) {
        for (int byte; (byte = fgetc(program)) != EOF;)
            counted += char(byte);
        pclose(program);
    }
    const Text page = textOf("docs/architecture.md");
    std::smatch now, named;
    ASSERT_TRUE(std::regex_search(counted, now, std::regex(R"((\d+) of \d+ includes)"))) << counted;
    ASSERT_TRUE(std::regex_search(page, named, std::regex(R"(others (\d+) still run up)")));
    EXPECT_EQ(now[1], named[1]) << "`tools/order all` names them:\n" << counted;
}

}

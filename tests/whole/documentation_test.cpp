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

// The files of this repository that a page links to, with the places behind the links.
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

// Code on this page is from the file that was named last before it.
TEST(Documentation, ShowsAFeatureAsItIs)
{
    const fs::path page = "docs/adding_a_feature.md";
    const Text text = textOf(page);
    const auto links = linksOf(page, text);
    int excerpts = 0;
    for (size_t fence = text.find("\n```"); fence != Text::npos;
         fence = text.find("\n```", fence)) {
        const size_t code = text.find('\n', fence + 1) + 1, codeEnd = text.find("```", code);
        fs::path source;
        for (const auto& [target, place] : links)
            if (place < fence && target.extension() != ".md")
                source = target;
        const Text excerpt = text.substr(code, codeEnd - code);
        EXPECT_NE(textOf(source).find(excerpt), Text::npos) << source << " has no\n" << excerpt;
        ++excerpts;
        fence = codeEnd + 3;
    }
    EXPECT_GT(excerpts, 10);
}

}

/*
 * Plays the example panel from greeting to count, and compares its three sources with the copies
 * printed in docs/architecture.md.
 */
#include "tests/ui/example/greet_panel.h"

#include "engine/assets/loaded.h"
#include "engine/base/files.h"
#include "engine/templates/template.h"
#include "tests/kit/screen.h"

namespace {

class Example : public Screen {};

Text fileText(const Text& path)
{
    const Bytes content = readFile(path).value();
    return {content.begin(), content.end()};
}

TEST_F(Example, GreetsTheWorldAndKeepsItsCount)
{
    // The build packs the layouts of the client's folders, but not those of the tests.
    const Text layout = "tests/ui/example/greet_panel.yaml";
    const ResourceFile files[] = {{layout, readFile(layout).value()}};
    // The template has to be added under this name before UIManager::Open asks for it.
    Loaded::add(0, "greetpanel", buildTemplate("greetpanel", files));
    enterGame();

    // The panel is closed and opened again between the rounds, yet the count goes on to 2, because
    // the logic keeps it.
    for (const char* count : {"1", "2"}) {
        UIManager::Open("greetpanel");
        tap(shown<GreetPanelData>()->node()->find("greet_btn"));
        frames();
        EXPECT_EQ(shown<GreetPanelData>()->count_lbl->text(), count);
        UIManager::Close("greetpanel");
    }
}

TEST(ExamplePage, ShowsTheFilesAsTheyAre)
{
    const Text page = fileText("docs/architecture.md");
    for (const auto& [ending, language] :
         {std::pair("h", "cpp"), {"cpp", "cpp"}, {"yaml", "yaml"}}) {
        const Text path = Text("tests/ui/example/greet_panel.") + ending;
        // A copy is found by the end of the link to its file, followed by the opening code fence.
        const Text head = "(../" + path + ")\n\n```" + language + "\n";
        ASSERT_NE(page.find(head), Text::npos) << path;
        const size_t code = page.find(head) + head.size();
        // The copy ends at the next fence, so the sources themselves mustn't contain three
        // backticks.
        EXPECT_EQ(page.substr(code, page.find("```", code) - code), fileText(path));
    }
}

}

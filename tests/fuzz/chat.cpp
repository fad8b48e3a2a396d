// Reads the data as a chat line of another player, from the network to the drawn labels. Then it
// follows the links in the line.

#include "core/global.h"
#include "engine/scene/scene.h"
#include "engine/widgets/label.h"
#include "sandbox/social/chat/chat_stage.h"
#include "social/chat/chat_markup.h"
#include "social/chat_panel/chat_item_data.h"
#include "social/chat_panel/chat_panel_data.h"
#include "social/chat_panel/chat_panel_logic.h"
#include "tasks/xml_data_parse.h"

// Makes a chat line of the data. Small bytes stand for marks, which the fuzzer would seldom find.
static Text lineOf(std::span<const uint8_t> data)
{
    static constexpr const char* marks[] = {
        "[name]",
        "[/name]",
        "[#]",
        "[***=event:",
        "[/***]",
        "[vrl=event:",
        "[url=event:local_tipitm_",
        "local_goodsTips_",
        "local_GPS_",
        "redpacket_",
        "soundKey#",
        "##",
        "#12$",
        "(1)",
        "【一服】",
        "[ff0000]",
        "[-]",
    };
    Text line;
    for (const uint8_t byte : data)
        line += byte < std::size(marks) ? marks[byte] : Text(1, char(byte));
    return line;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    if (!Global::mInterClient) {
        sandbox::ChatStage::build();
        findNode("Game")->add<XmlDataParse>();
    }
    sandbox::ChatStage::hear(lineOf({data, size}));
    App::step(0.02);

    const auto panel = findNode("UI")->below<ChatPanelData>();
    if (!panel)
        return 0;
    const auto& rows = panel->GetLogic<LogicLibrary::ChatPanelLogic>()->mRows;
    if (rows.empty())
        return 0;
    const Ref<Label> words = rows.back()->mMsg;
    Text last;
    for (const CharBox& character : words->charBoxes()) {
        const Text link = words->urlAt({character.box.x + 1, character.box.y + 1});
        if (std::exchange(last, link) != link)
            guard("a link", [&] { chat::runLink(link, false); });
    }
    return 0;
}

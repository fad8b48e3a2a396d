#include "core/ask_game.h"
#include "growth/fashion/fashion_system_panel_logic.h"

using LogicLibrary::FashionSystemPanelLogic;
using LogicLibrary::ScrollDic;

// Scripts replace SetScroll to let lists scroll in another way.
void Game::scrollList(const Ref<ScrollView>& view, float units)
{
    FashionSystemPanelLogic::SetScroll(view, units < 0 ? ScrollDic::Up : ScrollDic::Down,
                                       std::abs(units));
}

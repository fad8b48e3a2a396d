#pragma once

#include "config/json_db.h"
#include "config/table_text.h"
#include "guides/guide_manager_logic.h"
#include "tables/guide_configDB.h"
#include "tables/guide_step_configDB.h"

// Begins a guide in the next frame. `steps` are ids such as "108601|108602". The first one opens
// the function `opens`, if given. All others point at what the panels offer for them.
inline Ref<LogicLibrary::GuideManagerLogic> beginGuide(const Text& steps, int32_t opens = 0)
{
    constexpr int32_t guide = 701;
    JsonDB::guide_configDBDict.set(guide, make<guide_configDB>());
    JsonDB::guide_configDBDict.at(guide)->_step = steps;
    for (const int32_t id : TableText::numbers(steps)) {
        const auto step = make<guide_step_configDB>();
        step->_id = id;
        step->_guide_type = int32_t(opens ? GuideType::OpenPanel : GuideType::Tip);
        step->_guide_open_panel = std::exchange(opens, 0);
        step->_guide_tip_type = 1;
        step->_guide_tip_btn_size = {60, 60};
        JsonDB::guide_step_configDBDict.set(id, step);
    }
    const auto guides = ModelManager::Get<LogicLibrary::GuideManagerLogic>();
    guides->guideStateDic.set(guide, 0);
    guides->guideQueue.add(guide);
    return guides;
}

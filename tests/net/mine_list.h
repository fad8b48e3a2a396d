#pragma once

#include "core/model_manager.h"
#include "messages/SlaveMine.h"

namespace LogicLibrary {

// Hears a reply in which the lack of bytes has a meaning of its own.
class MineList : public ModelBase {
public:
    MineList() { listen(80, 2, &MineList::Fill); }
    void Fill(const std::optional<Ref<SlaveMine::openMineList>>& list)
    {
        rates.push_back(list ? (*list)->nRate : -1);
    }

    std::vector<int32_t> rates;
};

}

#pragma once

#include "engine/names.h"

namespace InterMsg {
struct InterItem;
}
namespace item {
struct ExtraAttr;
struct ExtraData;
}
struct itemdefDB;
struct SpiritSymbolDB;

// One talisman of the player, as it was when this object was made.
struct LianLingItemData : Object {
    struct Attribute {
        int32_t code = 0;
        int64_t value = 0;
        int64_t bonus = 0;  // added while the talisman hangs in the trigram "gua"
        int32_t gua = 0;    // the attribute's trigram; 0 for a basic attribute
    };

    static Ref<LianLingItemData> of(const Ref<InterMsg::InterItem>& item);
    static Ref<LianLingItemData> of(int32_t position, int32_t typeId,
                                    const Ref<item::ExtraData>& details,
                                    const Ref<item::ExtraAttr>& attributes);

    bool isWorn() const;
    Text name() const;  // in the colour of its quality
    Ref<itemdefDB> row() const;
    Ref<SpiritSymbolDB> kind() const;

    int32_t mPosition = 0, typeId = 0;
    int32_t nCe = 0;           // fight power
    List<int32_t> haveGuaIds;  // the trigram of each star
    // The talisman makes a chain with the trigram pairedGua if a talisman of wantedType hangs
    // there.
    int32_t pairedGua = 0;
    int32_t wantedType = 0;
    List<Attribute> basic, auxiliary;

private:
    void read(const item::ExtraData& details);
    void read(const item::ExtraAttr& attributes);

    // The key is the place of the auxiliary attribute, from 1.
    Map<int32_t, int32_t> starGuas, bonuses;
};

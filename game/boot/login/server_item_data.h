#pragma once

#include "ui/panels/view_logic.h"

namespace engine {
class Label;
class Sprite;
}

struct ServerItem;

// A row of the server list, which shows one server.
class ServerItemData : public BQBaseData {
public:
    void InitData(const Ref<ServerItem>& server);
    void OnClickItem();
    Text GetEffectName() const;

    Ref<Sprite> effect_spr, m_stateBg;
    Ref<Label> m_serverNameLab, m_Area;
    Ref<Node> IsNew;
    Text effectName = "ui_fuwuqiguanming";  // the effect for servers that a player has named

    Callback<Ref<ServerItem>> LogicIniteData;
    DataCallLogic LogicOnClickItem;

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class ServerItemLogic : public ViewLogic<ServerItemData> {
public:
    ServerItemLogic();

    void InitData(const Ref<ServerItem>& server);
    void SetEffect(bool show);
    void OnClickItem();

    Ref<ServerItem> m_serverData;

private:
    void bind() override;
    void onEffectLoaded(const Ref<Node>& effect);

    Ref<Node> effectGo;
};

}

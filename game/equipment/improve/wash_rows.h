#pragma once

#include "equipment/prayer/pray_line.h"
#include "ui/panels/view_logic.h"

namespace engine {
class Label;
class Sprite;
}
struct WindowReply;

// A row for one of the six attributes that prayer gives a piece. Its node is named by the number of
// the attribute.
class TCQWashRowData : public BQBaseData {
public:
    virtual Ref<Label> line() const;

    Ref<Node> teXiao;
    int32_t mKey = 0, mAdd = 0;  // the number of the attribute, and the value that was drawn last
};

// A row that the player can choose.
class TCQWashSelectData : public TCQWashRowData {
public:
    void Selected_Click();
    void showChosen(bool isChosen);
    Ref<Label> line() const override;

    Ref<Sprite> sellect;
    Ref<Label> washInfo;

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;
};

class TCQWashLoadData : public TCQWashRowData {
public:
    Ref<Label> line() const override;

    Ref<Label> itemInfo;

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;
};

namespace LogicLibrary {

// Every row of a kind hears which piece is shown, and draws its own attribute of it.
class TCQWashRowLogic : public ViewLogic<TCQWashRowData> {
public:
    int32_t mKey = 0, mAdd = 0, mFlag = 0;
    Ref<InterMsg::InterItem> mEquip;

protected:
    explicit TCQWashRowLogic(const char* awakeEvent);

    virtual void toStart();
    void show(const Ref<InterMsg::InterItem>& piece);
    void CommonLuaMsg(const WindowReply& reply);

private:
    void InitEquipAddFlag(const Ref<InterMsg::InterItem>& piece);
    void GetDesp();
    Text describe(int32_t highestLevel) const;
};

class TCQWashSelectLogic : public TCQWashRowLogic {
public:
    TCQWashSelectLogic();

    // Returns the first marked row. Only scripts use this.
    static int32_t BackWashId(const List<Ref<Sprite>>& buttons);

private:
    void bind() override;
    void toStart() override;
    void Select_Click();
    void OnDestroy();
};

class TCQWashLoadLogic : public TCQWashRowLogic {
public:
    TCQWashLoadLogic();

private:
    void bind() override;
    void OnDestroy();
};

}

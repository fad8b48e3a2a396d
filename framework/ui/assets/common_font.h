#pragma once

#include "ui/assets/common_atlas.h"

namespace engine {
class Font;
class Label;
}

struct CommonFontData {
    Text fontName;
    Text path;  // the font's folder among the program's own resources
    List<Ref<Label>> LableList;
};

// Gives labels of a template their shared fonts, and the texts they begin with.
class CommonFont : public Component {
public:
    static Ref<Font> LoaUIFont(const Text& fontName, const Text& path);

    List<CommonFontData> FontDataList;
    List<CommonUnLoadAtlas> UnloadAsset;

protected:
    void onCreate() override;
    void onDestroy() override;

private:
    static void SetInitText(const Ref<Label>& label);
};

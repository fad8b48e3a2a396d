/*
 * Sets shared fonts on labels when the component is created, loading each font on first use and
 * keeping it in Global::FontDic.
 */
#include "ui/assets/common_font.h"

#include "core/global.h"
#include "engine/assets/resource.h"
#include "engine/widgets/label.h"

void CommonFont::onCreate()
{
    for (const CommonFontData& data : FontDataList) {
        if (data.fontName.empty())
            continue;
        const Ref<Font> font = LoaUIFont(data.fontName, data.path);
        // A label that already has the font is skipped whole, so it does not get its first text
        // here either.
        for (const Ref<Label>& label : data.LableList)
            if (label && label->font() != font) {
                label->setFont(font);
                SetInitText(label);
            }
    }
}

Ref<Font> CommonFont::LoaUIFont(const Text& fontName, const Text& path)
{
    if (!Global::FontDic.has(fontName))
        Global::FontDic.add(fontName, builtin<Font>(path + "/" + fontName));
    return Global::FontDic.at(fontName);
}

void CommonFont::SetInitText(const Ref<Label>& label)
{
    // A text that was set earlier wins over the tip.
    if (!label->mAwakeTextKey.empty() && label->text().empty())
        label->setText(Global::GetTip(label->mAwakeTextKey));
}

void CommonFont::onDestroy()
{
    for (const CommonUnLoadAtlas& assets : UnloadAsset)
        assets.Release();
    UnloadAsset.clear();
}

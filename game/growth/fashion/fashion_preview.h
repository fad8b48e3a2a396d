#pragma once

#include "engine/names.h"
#include "engine/widgets/widget.h"

namespace engine {
class Label;
}
class UI3DModel;
struct PlayerSculptParam;
struct fashionsystemDB;

// The stage of a fashion page. It shows the hero in what he tries on, a single model, or a portrait
// frame or chat bubble.
class FashionPreview : public Component {
public:
    void show(const Ref<fashionsystemDB>& piece);
    // Shows the suit on the hero, as a model, or as a picture.
    void showSuit(const List<int32_t>& pieces, int32_t halo);
    void undress();  // shows the hero as he looks now

    void showFigure(const Ref<PlayerSculptParam>& look);
    void showModel(int32_t model);
    void showFrame(const Text& name);
    void showBubble(const Text& name);

    Ref<UI3DModel> model;  // shows the figure

    Ref<Sprite> modelTrans_spr;
    Ref<Node> frame_go, bubble_go;
    Ref<Sprite> frame_spr, portrait_spr, bubble_spr;
    Ref<TextureWidget> frame_tex, bubble_tex;
    Ref<Label> words_lbl;  // the words in the bubble

protected:
    void onCreate() override;

private:
    void choose(const Ref<Node>& shown);
    void showPicture(const List<Ref<fashionsystemDB>>& pieces);

    Map<int32_t, int32_t> triedOn;  // the models that the player tries on, by their family
};

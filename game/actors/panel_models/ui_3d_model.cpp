#include "actors/ui_models/ui_3d_model.h"

#include "actors/models/model3d_loader.h"
#include "assets/net_load_data.h"
#include "core/global.h"
#include "engine/widgets/widget.h"

void UI3DModel::LoadClothModel(const Ref<PlayerSculptParam>& param)
{
    wanted = param;
    const int32_t gender = std::max(param->gender, 200);  // a man where none is chosen
    const int32_t body = Model3DLoader::GetClothResID(param->clothID, gender, 0);
    Global::netload->LoadGameAsset(std::to_string(body), {this, &UI3DModel::showBody}, param,
                                   "model3d", false, true, param->sourceLoderType);
}

void UI3DModel::showBody(const Value& body, const Value& param)
{
    if (param != Value(wanted))
        return;
    if (!figure) {
        const Ref<Node> place = Node::create("figure", node());
        place->setLayer(node()->layer());
        figure = place->add<TextureWidget>();
    }
    figure->setMainTexture(body.to<Ref<Texture>>());
    figure->fitToPixels();
    if (wanted->centerSprite)
        figure->setDepth(wanted->centerSprite->depth() + 1);
    wanted->modelLoadAction(wanted->clothID);
}

Ref<UI3DModel> UI3DModelMgr::Pool(const Ref<Node>& holder)
{
    const auto model = holder->component<UI3DModel>();
    return model ? model : holder->add<UI3DModel>();
}

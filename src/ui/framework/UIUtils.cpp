/*
 * Two helpers for windows: one warns the player of a slow server, the other turns a point of the
 * world into a place inside a window.
 */
#include "ui/framework/UIUtils.h"

#include <algorithm>

#include "engine/canvas/RectTransform.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Object.h"
#include "net/LogicNetMgr.h"
#include "net/NetMgr.h"
#include "texts/Connection.h"
#include "ui/framework/UICommonTips.h"
#include "ui/framework/UIManager.h"

bool UIUtils::ShowNetworkDelayTips() {
    const NetMgr* net = NetMgr::Instance();
    const LogicNetMgr* link = net ? net->GetLogicNetMgr() : nullptr;
    // With no manager or no link the answer is also "slow", and the tip shows.
    if (link && !link->IsNetworkDelay()) return false;
    UICommonTips::Show(Texts::ConnectionIsSlow);
    return true;
}

void UIUtils::PlaceBeside(engine::Object& window, engine::Object& node, engine::Object& box,
                          engine::Vec2 worldPos) {
    const engine::Camera* camera = UIManager::Instance()->GetCamera();
    const engine::Vec3 screen = camera->WorldToScreen({worldPos.x, worldPos.y, 0});
    const auto point = window.Box()->ScreenToLocal({screen.x, screen.y}, camera);
    if (!point) return;
    const engine::Vec2 half = box.Box()->Size() / 2, room = window.Box()->Size() / 2 - half;
    // A box larger than the window gets a room of 0 and is centred, since std::clamp needs a low
    // end that is not above the high one. With a window 1000 wide and a box 200 wide, room is 400:
    // a point at 350 gives 450, cut to 400.
    const auto within = [](float place, float most) {
        return std::clamp(place, -std::max(most, 0.0f), std::max(most, 0.0f));
    };
    node.SetLocalPosition({within(point->x + half.x, room.x), within(point->y + half.y, room.y), 0});
}

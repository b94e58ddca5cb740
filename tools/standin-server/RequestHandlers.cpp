/*
 * Joins the handlers of all features into one list, in which the server finds the one for a
 * request by its message id.
 */
#include "standin-server/RequestHandlers.h"

namespace standin {

// One for each file in handlers/.
using Feature = std::span<const RequestHandler>();
Feature CollectionHandlers, CommandHandlers, EquipmentHandlers, GemHandlers, HandbookHandlers,
    LetterHandlers, LobbyHandlers, LoginHandlers, PassHandlers, PaymentHandlers, PresentHandlers,
    ProfileHandlers, RankHandlers, RelicHandlers, ShopHandlers, SignInHandlers, SkillHandlers,
    SkinHandlers, StageHandlers, TaskHandlers, WheelHandlers;

const std::vector<RequestHandler>& RequestHandlers() {
    // Built at the first call and not changed afterwards: the server's tasks keep pointers to its
    // entries.
    static const std::vector<RequestHandler> all = [] {
        std::vector<RequestHandler> joined;
        for (Feature* feature :
             {CommandHandlers, LetterHandlers, LobbyHandlers, LoginHandlers, PassHandlers,
              PaymentHandlers, PresentHandlers, ProfileHandlers, RankHandlers, ShopHandlers,
              SignInHandlers, StageHandlers, TaskHandlers})
            for (const RequestHandler& handler : feature()) joined.push_back(handler);
        // The client shows the reasons in these replies as they are, so they must be translated
        // here. A new feature has to be declared above and added to the group that suits its
        // replies.
        for (Feature* feature :
             {CollectionHandlers, EquipmentHandlers, GemHandlers, HandbookHandlers, RelicHandlers,
              SkillHandlers, SkinHandlers, WheelHandlers})
            for (const RequestHandler& handler : feature())
                joined.push_back(handler.WithTranslatedReason());
        return joined;
    }();
    return all;
}

}  // namespace standin

/*
 * Joins the answers of the features into one list, which is built on the first call of Answers()
 * and shared by later calls. The answers are copied, so the list does not depend on the spans that
 * it was built from.
 */
#include "standin-server/Answers.h"

namespace standin {

// One for each file in answers/.
using Feature = std::span<const Answer>();
// Feature is a function type, so this declares functions. Declaring one is not enough: its answers
// count once it also stands in a list below.
Feature CollectionAnswers, CommandAnswers, EquipmentAnswers, GemAnswers, HandbookAnswers,
    LetterAnswers, LobbyAnswers, LoginAnswers, PassAnswers, PaymentAnswers, PresentAnswers,
    ProfileAnswers, RankAnswers, RelicAnswers, ShopAnswers, SignInAnswers, SkillAnswers,
    SkinAnswers, StageAnswers, TaskAnswers, WheelAnswers;

const std::vector<Answer>& Answers() {
    static const std::vector<Answer> all = [] {
        std::vector<Answer> joined;
        for (Feature* feature :
             {CommandAnswers, LetterAnswers, LobbyAnswers, LoginAnswers, PassAnswers,
              PaymentAnswers, PresentAnswers, ProfileAnswers, RankAnswers, ShopAnswers,
              SignInAnswers, StageAnswers, TaskAnswers})
            for (const Answer& answer : feature()) joined.push_back(answer);
        for (Feature* feature : {CollectionAnswers, EquipmentAnswers, GemAnswers, HandbookAnswers,
                                 RelicAnswers, SkillAnswers, SkinAnswers, WheelAnswers})
            for (const Answer& answer : feature()) joined.push_back(answer.WithTranslatedReason());
        return joined;
    }();
    return all;
}

}  // namespace standin

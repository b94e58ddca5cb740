#pragma once

// Not used by the game yet.

#include <memory>
#include <string_view>
#include <vector>

#include "engine/canvas/Text.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

/// Shows how many soldiers a hero has killed in a row, above the last one, with an image for each
/// phrase of the streak. Its nodes are set in its template.
class KillHUDTextDisplay : public engine::Component {
  public:
    struct TextNode {
        static void Describe(engine::Fields& f);
        engine::Ref<engine::Object> root;
        engine::Ref<engine::Text> textNum, text;
        engine::Ref<engine::Object> image_di, image_dis;
        std::vector<engine::Ref<engine::Object>> killText_Objs;  // by phrase
    };

    static void Describe(engine::Fields& f);

    void OnInit();
    /// Follows `bindTransform`. Text that is not a number counts as 0.
    void Add(engine::Object* bindTransform, std::string_view killNumStr, float stayDuration);

    void Created() override;
    void Frame() override;

  private:
    struct Entry {
        double time = 0;
        float stay = 0;
        engine::Ref<engine::Object> bindTransform;
        TextNode* textNode = nullptr;
    };

    void PreCreate(int count);
    /// Returns null when all nodes are in use.
    Entry* Create();
    void Delete(size_t index);
    void ShowCount(TextNode& node, int count) const;

    std::shared_ptr<engine::Font> fontNormalKill;
    float fontSize = 72;
    std::vector<TextNode> m_TextPool;
    std::vector<TextNode*> m_FreeTextList;
    std::vector<std::unique_ptr<Entry>> mList, mUnused;  // mList: first to disappear first
};

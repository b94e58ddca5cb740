/*
 * Checks the exact XML text that TemplateSkeleton makes from a template name and its component
 * bindings.
 */
#include "engine/assets/TemplateSkeleton.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(TemplateSkeleton, CreatesNodesAndComponentsForAllBindings) {
    // The repeated Text path must give a single node with a single component, and the trailing
    // space in the second path must survive in the node's name.
    const TemplateBinding bindings[] = {
        {"Text", "m_TransNode/m_TxtMsg"},
        {"Object", "m_TransNode/light "},
        {"Button", "m_TransNode"},
        {"Text", "m_TransNode/m_TxtMsg"},
    };
    EXPECT_EQ(TemplateSkeleton("UIDemoTips", bindings), R"(<node name="UIDemoTips" rect="fill">
  <UIDemoTips />
  <node name="m_TransNode" size="100 100">
    <Image hit="true" />
    <Button />
    <node name="m_TxtMsg" size="100 100">
      <Text />
    </node>
    <node name="light " size="100 100" />
  </node>
</node>
)");
}

}  // namespace
}  // namespace engine

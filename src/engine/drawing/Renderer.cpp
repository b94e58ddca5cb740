/*
 * Keeps what is common to everything drawn in the world: material slots, sorting, and enrolment
 * with SceneDrawing, which lasts from Enabled() to Disabled(). Materials are shared by pointer
 * until OwnMaterial() puts a clone into the slot, and one bit per slot in m_OwnSlots remembers
 * that this has been done.
 */
#include "engine/drawing/Renderer.h"

#include "engine/drawing/SceneDrawing.h"
#include "engine/drawing/Texture.h"
#include "engine/objects/Classes.h"

namespace engine {
namespace {

const std::shared_ptr<Material>& PlainMaterial() {
    static const auto material = std::make_shared<Material>();
    return material;
}

}  // namespace

const EnumNames& NamesOf(SortLayer) {
    static const EnumNames names{
        {{"Default", 0}, {"Floor", 1}, {"Fence", 2}, {"Actor", 3}, {"Hero", 4}, {"Effect", 5}}};
    return names;
}

int LayerByName(std::string_view name) {
    static const EnumNames names{{{"Default", 0}, {"Water", 4}, {"UI", 5}}};
    const int* layer = names.Find(name);
    return layer ? *layer : -1;
}

Renderer::Renderer() : m_Materials{PlainMaterial()} {}

void Renderer::Describe(Fields& f) {
    f("material", &Renderer::m_Materials);
    f("sortingLayer", &Renderer::m_SortingLayer);
    f("order", &Renderer::m_SortingOrder);
    f("dissolve", &Renderer::dissolve);
}

std::shared_ptr<Material> Renderer::SharedMaterial(int slot) const {
    return slot >= 0 && slot < MaterialCount() ? m_Materials[static_cast<size_t>(slot)] : nullptr;
}

void Renderer::SetSharedMaterial(std::shared_ptr<Material> material, int slot) {
    if (slot < 0 || slot >= kMaxMaterials) return;
    // Slots skipped by the resize hold null: setting slot 3 when only slot 0 exists leaves 1 and 2
    // empty.
    if (slot >= MaterialCount()) m_Materials.resize(static_cast<size_t>(slot) + 1);
    m_Materials[static_cast<size_t>(slot)] = std::move(material);
    // A material from outside is not this renderer's own, so the next OwnMaterial() has to clone
    // again.
    m_OwnSlots &= ~(1u << slot);
}

std::shared_ptr<Material> Renderer::OwnMaterial(int slot) {
    auto material = SharedMaterial(slot);
    if (!material || slot >= kMaxMaterials || (m_OwnSlots >> slot & 1)) return material;
    material = material->Clone();
    SetSharedMaterial(material, slot);
    // Must follow SetSharedMaterial(), which clears the bit.
    m_OwnSlots |= 1u << slot;
    return material;
}

void Renderer::Enabled() {
    SceneDrawing::Enter(*this);
}

void Renderer::Disabled() {
    SceneDrawing::Leave(*this);
}

}  // namespace engine

/*
 * Keeps ordered lists of the components that override four per-frame callbacks, and reports
 * exceptions thrown by callbacks. Enter queues a component; Listeners runs the first frames that
 * are due, then merges the queue into the list it returns. Leave only sets a flag, and Clean later
 * removes what is disabled. Until then the lists hold plain pointers to disabled components, so
 * these must stay in memory.
 */
#include "engine/objects/Callbacks.h"

#include <algorithm>

#include "engine/objects/CallbackLists.h"
#include "engine/objects/Loop.h"
#include "engine_core/Console.h"

namespace engine {
namespace {

/// The components that override one callback, in calling order: by order number, then in the order
/// in which they were enabled.
struct CallList {
    Hook hook;
    std::vector<Component*> entries = {};
    std::vector<Component*> added = {};  // since Listeners() was last called

    void MergeAdded() {
        const auto earlier = [](const Component* a, const Component* b) {
            return a->Class().order < b->Class().order;
        };
        // upper_bound inserts behind entries of equal order, which keeps the order of enabling:
        // with orders 0 and 100 listed, a new 0 goes between them.
        for (Component* component : added)
            entries.insert(std::ranges::upper_bound(entries, component, earlier), component);
        added.clear();
    }
};

struct Lists {
    CallList each[4] = {{Hook::FixedStep}, {Hook::Frame}, {Hook::LateFrame}, {Hook::Paint}};
    std::vector<Component*> firstFrames;
    bool hasRemoved = false;
};

Lists& TheLists() {
    // Never destroyed, so the lists can still be used while other static objects are torn down at
    // exit.
    static auto* const lists = new Lists;
    return *lists;
}

std::string Describe(const Component& component) {
    std::string text = component.Class().name.empty() ? "a component" : component.Class().name;
    return text + " on \"" + component.Owner()->Name() + "\": ";
}

}  // namespace

void ReportCaught(const Component* component) {
    const std::string where = component ? Describe(*component) : std::string();
    try {
        // Throws the exception being handled once more to learn its type. With none in flight,
        // this would end the program.
        throw;
    } catch (const std::exception& exception) {
        Loop::Report(std::runtime_error(where + exception.what()));
    } catch (...) {
        Loop::Report(std::runtime_error(where + "an unknown exception"));
    }
}

void CallMethods(Object& object, std::string_view method) {
    const auto& components = object.Components();
    bool wasCalled = false;
    // The size is read again on each pass, so components added by a method are called too. The
    // index stays valid if the vector reallocates.
    for (size_t i = 0; i < components.size(); ++i) {  // methods may add components
        Component& component = *components[i];
        const auto* found = component.IsAlive() ? component.Class().Method(method) : nullptr;
        if (!found) continue;
        Guarded([&] { (*found)(component); });
        wasCalled = true;
    }
    if (!wasCalled)
        Console::Warning("nothing on \"{0}\" has the method {1}", object.Name(), method);
}

const std::vector<Component*>& Listeners(Hook hook) {
    // Runs before the merge, so a component enabled by a FirstFrame is already in the list
    // returned below.
    CallbackLists::RunFirstFrames();
    for (CallList& list : TheLists().each) {
        if (list.hook != hook) continue;
        list.MergeAdded();
        return list.entries;
    }
    static const std::vector<Component*> none;
    return none;
}

void CallbackLists::Enter(Component& component) {
    const ClassInfo& type = component.Class();
    // Disabling and enabling again before the first frame can queue a component twice;
    // RunFirstFrames skips the second entry by m_HadFirstFrame.
    if (!component.m_HadFirstFrame && type.Has(Hook::FirstFrame))
        TheLists().firstFrames.push_back(&component);
    // A component that was disabled and enabled again within a frame keeps its place.
    if (component.m_Listed) return;
    for (CallList& list : TheLists().each) {
        if (!type.Has(list.hook)) continue;
        list.added.push_back(&component);
        component.m_Listed = true;
    }
}

// The lists may be in the middle of a walk, so nothing is erased here. Clean finds the component
// by its m_Enabled, not by this call.
void CallbackLists::Leave(Component&) {
    TheLists().hasRemoved = true;
}

void CallbackLists::RunFirstFrames() {
    auto& due = TheLists().firstFrames;
    for (size_t i = 0; i < due.size(); ++i) {  // including objects created meanwhile
        Component& component = *due[i];
        // One that is disabled by now is dropped from the queue; Enter queues it again when it is
        // next enabled.
        if (!component.m_Enabled || component.m_HadFirstFrame) continue;
        // Set before the call, so a FirstFrame that throws is not run a second time.
        component.m_HadFirstFrame = true;
        Call(component, &Component::FirstFrame);
    }
    due.clear();
}

void CallbackLists::Clean() {
    Lists& lists = TheLists();
    if (!lists.hasRemoved) return;
    lists.hasRemoved = false;
    // Also clears m_Listed, without which Enter would take the component for listed and never add
    // it again. m_Enabled does not change during Clean, so a component leaves all lists together.
    const auto unlistIfDisabled = [](Component* component) {
        if (component->m_Enabled) return false;
        component->m_Listed = false;
        return true;
    };
    for (CallList& list : lists.each) {
        std::erase_if(list.entries, unlistIfDisabled);
        std::erase_if(list.added, unlistIfDisabled);
    }
    std::erase_if(lists.firstFrames, unlistIfDisabled);
}

}  // namespace engine

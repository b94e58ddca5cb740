// Writes the skeleton of a window's template from the nodes its code looks up:
//
//     templateskeleton UIDemoTips <bindings >content/Assets/Res/UI/Prefab/UIDemoTips.prefab
//
// A binding is a line with the kind of component and the path of its node:
//
//     Button m_BtnClose
//     Text m_TransNode/m_TxtMsg

#include <iostream>
#include <vector>

#include "engine/assets/TemplateSkeleton.h"

int main(int count, char** arguments) {
    if (count != 2) {
        std::cerr << "templateskeleton CLASS <bindings >template\n";
        return 2;
    }
    std::vector<engine::TemplateBinding> bindings;
    for (std::string line; std::getline(std::cin, line);) {
        if (line.empty()) continue;
        const size_t blank = line.find(' ');  // the path may contain blanks, and even end in one
        if (blank == std::string::npos) {
            std::cerr << "no path: " << line << "\n";
            return 1;
        }
        bindings.push_back({line.substr(0, blank), line.substr(blank + 1)});
    }
    std::cout << engine::TemplateSkeleton(arguments[1], bindings);
}

#pragma once

#include <map>
#include <string_view>
#include <vector>

/// Lists the widgets that each window creates. Their templates are loaded with the window, so that
/// it can create them at once.
class UIWindowDependsWidgetCfg {
  public:
    /// Widget classes by window name.
    using Table = std::map<std::string_view, std::vector<std::string_view>>;
    static const Table& GetUIDependPathDic();
};

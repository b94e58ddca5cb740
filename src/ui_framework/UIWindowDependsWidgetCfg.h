#pragma once

#include <map>
#include <string_view>
#include <vector>

/// Which widgets a window makes. Their templates are loaded with it, so that it can make them at
/// once.
class UIWindowDependsWidgetCfg {
  public:
    /// Classes of widgets, by window.
    using Table = std::map<std::string_view, std::vector<std::string_view>>;
    static const Table& GetUIDependPathDic();
};

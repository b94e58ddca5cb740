#pragma once

#include <cstdint>
#include <string>

#include "engine/objects/Component.h"
#include "engine/objects/Routine.h"

enum class RequestType : int32_t { spf, bqc, bf, MAX };
enum class RequestStateType : int32_t { waiting, doing };

/// Keeps one page of results for a developer, who names the site in the settings "FootBal.Host"
/// and "FootBal.Cookie". Without a host it sends nothing. "FootBal.Folder" says where pages are
/// kept.
class FootBalHistory {
  public:
    /// Asks for the page of the current period, unless its file is there already.
    engine::Routine Request();

    /// The year, the month in two digits, and the day as it is.
    std::string GetCurPeriod() const;
    void CalNextDayData();

    RequestType requestType = RequestType::spf;
    RequestStateType requestStateType = RequestStateType::waiting;

  private:
    std::string GetFullSaveStr() const;

    int year = 2024, month = 1, day = 1;
};

/// Starts it in its fifth frame.
class FootBalEntry : public engine::Component {
  public:
    void Frame() override;

    FootBalHistory m_FootBalHistory;

  private:
    int passTime = 0;  // frames
};

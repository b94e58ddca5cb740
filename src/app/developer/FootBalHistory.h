#pragma once

#include <cstdint>
#include <string>

#include "engine/objects/Component.h"
#include "engine/objects/Routine.h"

enum class RequestType : int32_t { spf, bqc, bf, MAX };
enum class RequestStateType : int32_t { waiting, doing };

/// Downloads a page of match results, for a developer. The setting "FootBal.Host" names the site,
/// "FootBal.Cookie" holds the cookie to send, and "FootBal.Folder" names the folder to save pages
/// in. Sends nothing without a host.
class FootBalHistory {
  public:
    /// Requests the page of the current period, unless its file exists already.
    engine::Routine Request();

    /// Returns the year, the month with two digits, and the day without padding.
    std::string GetCurPeriod() const;
    void CalNextDayData();

    RequestType requestType = RequestType::spf;
    RequestStateType requestStateType = RequestStateType::waiting;

  private:
    std::string GetFullSaveStr() const;

    int year = 2024, month = 1, day = 1;
};

/// Starts the request in its fifth frame.
class FootBalEntry : public engine::Component {
  public:
    void Frame() override;

    FootBalHistory m_FootBalHistory;

  private:
    int passTime = 0;  // frames
};

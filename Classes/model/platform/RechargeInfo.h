/*
 * Holds one row of the table of offers: load copies fourteen cells by their position, and the
 * getters hand them out unchanged or lightly worked out. Until load has run, the numbers are 0 and
 * the texts are empty, so an offer reads as no month card.
 */
#pragma once

#include "model/ValueObjcet.h"

namespace platform {

/// An offer of points for real money.
class RechargeInfo : public ValueObjcet {
public:
    static RechargeInfo* create() { return eng::create<RechargeInfo>(); }
    // The cells go by position, so a column that is inserted or moved in the table shifts the
    // meaning of those after it. The order of the lines here is that of the table.
    void load(const TableRow& row) {
        m_identifier = row[0].text();
        m_price = row[1].text();
        m_point = row[2];
        m_extRate = row[3];
        m_monthCardId = row[4];
        m_resId = row[5];
        m_showExt = row[6];
        m_des = row[7].text();
        m_showExtFirst = row[8];
        m_mcPointFirst = row[9];
        m_mcPoint = row[10];
        m_mcTimes = row[11];
        m_mcDay = row[12];
        m_payEventName = row[13].text();
    }

    /// The product's id with the payment service.
    const std::string& getIdentifier() const { return m_identifier; }
    const std::string& getPrice() const { return m_price; }
    int getPoint() const { return m_point; }
    float getExtRate() const { return m_extRate; }
    int getResId() const { return m_resId; }
    /// The points are shown in two parts: the base, and an extra on top.
    int getShowPoint() const { return int(int64_t(m_point) - m_showExt); }
    // The extra is a part of the points, not an addition to them: with 660 points and an extra of
    // 60, getShowPoint gives 600.
    int getShowExt() const { return m_showExt; }
    int getShowExtFirst() const { return m_showExtFirst; }
    const std::string& getDes() const { return m_des; }
    /// The name under which it is sold.
    std::string getRechargeName() const { return m_des.empty() ? std::to_string(m_point) : m_des; }
    const std::string& getPayEventName() const { return m_payEventName; }

    // An id of 0 marks an ordinary offer, for which the month card getters have nothing to say.
    bool isMonthCard() const { return m_monthCardId != 0; }
    int getMonthCardId() const { return m_monthCardId; }
    int getMCPointFirst() const { return m_mcPointFirst; }
    int getMCPoint() const { return m_mcPoint; }
    int getMCTimes() const { return m_mcTimes; }
    int getMCDay() const { return m_mcDay; }

private:
    std::string m_identifier, m_price, m_des, m_payEventName;
    int m_point = 0, m_resId = 0, m_showExt = 0, m_showExtFirst = 0;
    float m_extRate = 0;
    int m_monthCardId = 0, m_mcPointFirst = 0, m_mcPoint = 0, m_mcTimes = 0, m_mcDay = 0;
};

}  // namespace platform

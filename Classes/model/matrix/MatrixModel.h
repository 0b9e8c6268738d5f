#pragma once

#include <vector>

#include "model/Model.h"
#include "model/TodayCount.h"
#include "model/matrix/MatrixInfo.h"

/// The battle arrays: their tables, those that the player owns, and the holders who can be robbed.
///
/// Posts "matrix_get", "matrix_set" and "matrix_rob_list".
class MatrixModel : public Model {
public:
    /// Also enters every kind of array among the kinds of equipment.
    bool init() override;
    /// Forgets the holders, so that they are asked for again.
    void reset() override;

    /// The player's arrays by their ids.
    eng::Dictionary* getMatrixDic() const { return m_owned; }
    eng::Dictionary* getMatrixBase() const { return m_bases; }
    /// By level, a list of what one slot has cost so far for each grade, as eng::Integer.
    eng::Dictionary* getMatrixEnhance() const { return m_enhanceCosts; }
    /// By up-level.
    eng::Dictionary* getMatrixPromotion() const { return m_promotions; }

    /// Reads a piece of equipment that is an array; null for an unknown kind. A `fresh` one is not the
    /// player's and is not kept.
    matrix::MatrixInfo* parseMatrix(JsonView record, bool fresh);
    /// Of the array in use; 0 for none.
    uint32_t getMatrixId() const { return m_matrixId; }
    matrix::MatrixInfo* getCurrentMatrix() const;
    void onMatrixGet(JsonView request, JsonView data);

    /// The holders, numbered from 0.
    eng::Dictionary* getMatrixUser() const { return m_holders; }
    /// Has "matrix_rob_list" posted, at once when the list is known and no new one is wanted.
    void getMatrixRobList(bool refresh);
    void onMatrixRobList(JsonView request, JsonView data);
    /// The server's time of the latest refresh.
    uint32_t getRefreshTs() const { return m_refreshTs; }
    /// Today's, of holders.
    uint32_t getChallengeTimes() const { return m_challengeTimes; }
    void setChallengeTimes(uint32_t times) { m_challengeTimes = times; }

private:
    void LoadBaseData(const std::vector<TableRow>& rows);
    void LoadEnhanceData(const std::vector<TableRow>& rows);
    void LoadPromotionData(const std::vector<TableRow>& rows);

    eng::Ref<eng::Dictionary> m_bases = eng::Dictionary::create(), m_enhanceCosts = eng::Dictionary::create(),
                              m_promotions = eng::Dictionary::create(), m_owned = eng::Dictionary::create(),
                              m_holders = eng::Dictionary::create();
    uint32_t m_matrixId = 0, m_refreshTs = 0;
    TodayCount m_challengeTimes;
};

MatrixModel* battleArrays();

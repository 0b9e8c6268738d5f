local arrays = require "arrays"
local profiles = require "profiles"
local refuse = require "refuse"
local rivals = require "rivals"

local Rank = {}

-- A rival's rank is his number.
function Rank.globalRankFormation(_, a)
    local rival = rivals.get(a.rankId) or refuse "badRequest"
    local lineUp = profiles.lineUp(rival)
    lineUp.magicEquip = arrays.inUse(rival)
    return { otherFormation = lineUp }
end

return Rank

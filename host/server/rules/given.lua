-- Reads a request's parameter that is counted with or kept, and refuses the request when it is of another kind. Ids
-- need no reading: an odd one is in no table.
local refuse = require "refuse"

local given = {}

-- A whole number from `least`, or from 0.
function given.number(value, least)
    local isWhole = type(value) == "number" and value % 1 == 0 and value < 2 ^ 32
    return isWhole and value >= (least or 0) and value or refuse "badRequest"
end

-- A text that is not blank.
function given.text(value, lack)
    return type(value) == "string" and value:find("%S") and value or refuse(lack or "badRequest")
end

return given

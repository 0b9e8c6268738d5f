local lists = require "lists"
local owned = require "owned"
local pay = require "pay"
local refuse = require "refuse"
local tables = require "tables"

local Soul = {}

function Soul.get(player) return { souls = player.souls } end

-- The game takes the souls and adds the warrior on its own.
function Soul.recruit(player, a)
    local row = tables.row("data/warrior/warrior_base_info", a.wid)
    if not row or lists.find(player.warriors, "wid", a.wid) then refuse "badRequest" end
    local souls = tables.row("data/warrior/warrior_grade_info", row.real_grade).souls_to_recruit
    pay(player, {}, { souls = { [a.wid] = souls } })
    owned.addWarrior(player, a.wid)
end

return Soul

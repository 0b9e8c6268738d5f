local lists = require "lists"
local pay = require "pay"
local refuse = require "refuse"
local rewards = require "rewards"
local tables = require "tables"

local Card = {}

-- One token for souls of that warrior. The activity in which more warriors can be chosen is not on.
function Card.useSoulToken(player, a)
    local row = tables.row("data/warrior_soul/warrior_soul", a.wid)
    if not row or row.always ~= 1 then refuse "badRequest" end
    if row.must_own == 1 and not lists.find(player.warriors, "wid", a.wid) then refuse "badRequest" end
    local data = pay(player, {}, { items = { [tables.constant("ITEM_SOUL_EXCHANGE")] = 1 } })
    return rewards.give(player, data, rewards.soul, a.wid, row.rate)
end

return Card

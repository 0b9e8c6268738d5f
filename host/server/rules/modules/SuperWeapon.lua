-- The sword, which strengthens the whole line-up.
local given = require "given"
local pay = require "pay"
local refuse = require "refuse"
local rewards = require "rewards"
local tables = require "tables"

local SuperWeapon = {}

local function swordOf(player)
    player.sword = player.sword or { level = 0, point = 0 }
    return player.sword
end

-- The member "superWeapon" of an answer.
function SuperWeapon.tell(player)
    local sword = swordOf(player)
    return {
        level = sword.level, point = sword.point, buyNum = player.today.swordPurchases or 0, updateTs = front.time(),
    }
end

function SuperWeapon.get(player) return { superWeapon = SuperWeapon.tell(player) } end

function SuperWeapon.up(player)
    local sword = swordOf(player)
    local level = tables.row("data/super_weapon/super_weapon", sword.level + 1)
    if not level or sword.point < level.power_cost then refuse "badRequest" end
    local currency = ({ [rewards.coins] = "coins", [rewards.points] = "points" })[level.money_type]
    local data = pay(player, {}, currency and { [currency] = level.money_cost } or {})
    sword.level, sword.point = level.level, sword.point - level.power_cost
    data.superWeapon = SuperWeapon.tell(player)
    return data
end

function SuperWeapon.buyPoint(player, a)
    local count, today = given.number(a.num, 1), player.today
    today.swordPurchases = (today.swordPurchases or 0) + count
    if today.swordPurchases > tables.row("data/super_weapon/super_weapon_vip", player.user.vip).purchases then
        refuse "noTimesLeft"
    end
    local data = pay(player, {}, { points = count * tables.constant("super_weapon_price") })
    swordOf(player).point = swordOf(player).point + count * tables.constant("super_weapon_point")
    data.superWeapon = SuperWeapon.tell(player)
    return data
end

return SuperWeapon

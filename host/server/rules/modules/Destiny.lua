-- A destiny grows by the warriors and souls that are given up to it. The game takes both away on its own.
local days = require "days"
local destinies = require "destinies"
local given = require "given"
local lists = require "lists"
local owned = require "owned"
local pay = require "pay"
local refuse = require "refuse"
local rewards = require "rewards"
local tables = require "tables"

local Destiny = {}

local once, daily = 1, 2
-- The kinds of the table's rewards.
local kinds = { [2] = rewards.equip, [3] = rewards.item, [4] = rewards.power, [5] = rewards.coins }

local function find(player, id)
    local destiny = lists.find(destinies.of(player), "destinyId", id) or refuse "badRequest"
    return destiny, destinies.shownRow(destiny)
end

local function canTakeReward(destiny, row)
    if destiny.level == 0 then return false end
    return row.reward_type == once and destiny.rewardTs == 0
        or row.reward_type == daily and destiny.rewardTs < days.startOfToday()
end

-- --- giving up ---

local function gradeOf(wid)
    local row = tables.row("data/warrior/warrior_base_info", wid) or refuse "badRequest"
    return tables.row("data/warrior/warrior_grade_info", row.real_grade)
end

local function giveUpWarrior(player, wid)
    if not lists.find(player.warriors, "wid", wid) or lists.find(player.formations, "wid", wid) then
        refuse "badRequest"
    end
    owned.removeWarrior(player, wid)
end

-- Calls `use` with each warrior and how many souls of his were given. A warrior counts as those that recruit him.
local function giveUp(player, a, use)
    for _, wid in ipairs(a.warriors or {}) do
        giveUpWarrior(player, wid)
        use(wid, gradeOf(wid).souls_to_recruit)
    end
    for _, soul in ipairs(a.souls or {}) do
        local count = given.number(soul.num, 1)
        pay(player, {}, { souls = { [soul.wid] = count } })
        use(soul.wid, count)
    end
end

-- --- growing ---

-- The count of a destiny that takes any soul never starts again.
local function growByAny(player, destiny, row)
    local highest, step = math.min(row.max_level, player.user.lv), tables.constant("destiny_upgrade_rate")
    while destiny.level < highest and destiny.nums[1] >= step * (destiny.level + 1) * (destiny.level + 2) / 2 do
        destiny.level = destiny.level + 1
    end
end

local function growByNamed(destiny, row)
    for slot, count in ipairs(destiny.nums) do
        if count < row["count" .. slot] then return end
    end
    destiny.level = destiny.level + 1
    destiny.nums = destinies.emptySlots(destiny)
    if row.reward_type == once then destiny.rewardTs = 0 end
end

local function slotOf(row, wid)
    for slot = 1, 6 do
        if row["warrior" .. slot] == wid then return slot end
    end
    refuse "badRequest"
end

function Destiny.improve(player, a)
    local destiny, row = find(player, a.id)
    local isWaiting = row.reward_type == once and canTakeReward(destiny, row)
    if destiny.level >= row.max_level or isWaiting then refuse "badRequest" end
    local nums = destiny.nums
    if destinies.takesAny(row) then
        giveUp(player, a, function(wid, souls) nums[1] = nums[1] + souls * gradeOf(wid).soul_value end)
        growByAny(player, destiny, row)
    else
        giveUp(player, a, function(wid, souls)
            local slot = slotOf(row, wid)
            nums[slot] = math.min(row["count" .. slot], nums[slot] + souls)
        end)
        growByNamed(destiny, row)
    end
    return { destiny = destiny }
end

-- --- rewards ---

function Destiny.getReward(player, a)
    local destiny, row = find(player, a.id)
    if not canTakeReward(destiny, row) then refuse "alreadyTaken" end
    destiny.rewardTs = front.time()
    return rewards.give(player, {}, kinds[row.reward_kind], row.reward_id, row.reward_amount)
end

function Destiny.get(player) return { destinies = destinies.of(player) } end

return Destiny

-- The contest of the factions: from 10 to 22 o'clock two champions of different servers fight every three hours. In
-- the first hour a player sends a warrior and bets on a side, in the second one the fight can be watched, and in the
-- third one everybody knows who has won.
local chance = require "chance"
local days = require "days"
local fight = require "battle.fight"
local lists = require "lists"
local mail = require "mail"
local pay = require "pay"
local refuse = require "refuse"
local rewards = require "rewards"
local rivals = require "rivals"
local sides = require "battle.sides"
local tables = require "tables"

local Influence = {}

local openingHour, hoursEach, contestsADay = 10, 3, 4
local preparing, fighting, decided = 0, 1, 2
local price, prize = 50, 100

-- --- the contest ---

-- The player's part in it, and its phase; nil at night.
local function partOf(player)
    local hour = math.floor((front.time() - days.startOfToday()) / 3600) - openingHour
    local number = math.floor(hour / hoursEach)
    if number < 0 or number >= contestsADay then return end
    local id = days.of() * contestsADay + number
    if not player.contest or player.contest.id ~= id then
        player.contest = { id = id, wid = 0, side = 0, decidedAt = days.startOfToday() + (openingHour + number * hoursEach + decided) * 3600 }
    end
    return player.contest, hour % hoursEach
end

local function preparedPart(player)
    local part, phase = partOf(player)
    if phase ~= preparing then refuse "badRequest" end
    if part.side ~= 0 then refuse "alreadyTaken" end
    return part
end

-- Neighbours in strength, among the best.
local function championsOf(part)
    local first = part.id * 5 % 24 + 1
    return rivals.get(first), rivals.get(first + 1)
end

-- The row of the talent that counts.
local function favouredBy(part)
    local rows = tables.rows("data/shili/nature")
    return rows[part.id % #rows + 1]
end

-- --- the player's warrior ---

-- How often he has each type of talent, by its number as a text.
local function talentsOf(player, wid)
    local warrior, counts = lists.find(player.warriors, "wid", wid), {}
    for _, lesson in ipairs(warrior and tables.rows("data/warrior/warriortalent") or {}) do
        local talent = tables.row("data/talent/talent", lesson.talent)
        local isLearnt = lesson.warrior == wid and lesson.promotion <= warrior.uplv
        local row = isLearnt and lists.find(tables.rows("data/shili/nature"), "type", talent.kind)
        if row then counts[tostring(row.id)] = (counts[tostring(row.id)] or 0) + 1 end
    end
    return counts
end

local function tellWarrior(player, part) return { wid = part.wid, talents = talentsOf(player, part.wid) } end

-- What he brings to each fighter of his side.
local function gainOf(player, part)
    local row = favouredBy(part)
    local times = talentsOf(player, part.wid)[tostring(row.id)]
    return times and math.min(row.most, row.base + (times - 1) * row.step) or 0
end

-- --- the fight ---

-- By the column "type" of the talents.
local qualities = { [1] = "hp", [4] = "attack", [5] = "defence", [31] = "speed" }

-- The winning side and the record. What the player's warrior brings has been kept with the bet.
local function fightOf(part)
    local one, other = championsOf(part)
    local both, quality = { sides.ofPlayer(one), sides.ofPlayer(other) }, qualities[favouredBy(part).type]
    for _, fighter in ipairs(both[part.side] or {}) do fighter[quality] = fighter[quality] + part.gain end
    local stars, record = fight(chance.seeded(part.id), both[1], both[2])
    return stars > 0 and 1 or 2, record
end

-- --- what the game is told ---

local function lineUpOf(champion)
    local told = {}
    for _, position in ipairs(champion.formations) do
        local warrior = lists.find(champion.warriors, "wid", position.wid)
        if warrior then
            table.insert(told, { wid = warrior.wid, lv = warrior.lv, pid = position.pid, pstatus = position.pstatus })
        end
    end
    return told
end

-- What is absent would stay from the last contest.
function Influence.getInfluenceInfo(player)
    local part, phase = partOf(player)
    if not part then return { influenceInfo = { todayId = 0, win = 0, addType = 0 }, betState = 0, influence = { wid = 0 } } end
    local one, other = championsOf(part)
    return {
        influenceInfo = {
            todayId = part.id, win = phase == decided and fightOf(part) or 0, addType = favouredBy(part).id,
            lServerId = player.world, lName = one.user.name, lLv = one.user.lv, lFormation = lineUpOf(one),
            rServerId = player.world + 1 + part.id % 3, rName = other.user.name, rLv = other.user.lv, rFormation = lineUpOf(other),
        },
        betState = part.side, influence = tellWarrior(player, part),
    }
end

-- --- what the player does ---

function Influence.get(player, a)
    local part = preparedPart(player)
    part.wid = (lists.find(player.warriors, "wid", a.wid) or refuse "badRequest").wid
    return { influence = tellWarrior(player, part) }
end

function Influence.bet(player, a)
    local part = preparedPart(player)
    if a.winner ~= 1 and a.winner ~= 2 or not lists.find(player.warriors, "wid", a.wid) then refuse "badRequest" end
    part.side, part.wid = a.winner, a.wid
    part.gain = gainOf(player, part)
    if fightOf(part) == part.side then
        mail.send(player, {
            text = "Your side has won the contest of the factions.", at = part.decidedAt, rewards = { { rewards.points, 0, prize } },
        })
    end
    return pay(player, {}, { points = price })
end

function Influence.watching(player)
    local part, phase = partOf(player)
    if phase ~= fighting then refuse "badRequest" end
    return {}, select(2, fightOf(part))
end

return Influence

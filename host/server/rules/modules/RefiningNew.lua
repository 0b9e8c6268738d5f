-- Refines warriors, souls and pets, and lets a warrior start anew. The game takes away what is refined on its own, and
-- has shown beforehand what that gives.
local given = require "given"
local growth = require "growth"
local lists = require "lists"
local owned = require "owned"
local pay = require "pay"
local places = require "places"
local refuse = require "refuse"
local rewards = require "rewards"
local tables = require "tables"

local RefiningNew = {}

local warriorKind, soulKind = 1, 2
local purple, deepRed = 3, 5
-- As the columns of the tables name the grades.
local colours = { "green", "blue", "purple", "red", "deep red" }
-- Promotes the deep red, and comes of pets.
local spiritFeather = 10099
local refund = 0.8

local function rowOf(wid) return tables.row("data/warrior/warrior_base_info", wid) or refuse "badRequest" end

local function soulsToRecruit(wid) return tables.row("data/warrior/warrior_grade_info", rowOf(wid).real_grade).souls_to_recruit end

-- --- what comes of it: a list of rewards, one for each kind and id ---

local function gain(gains, kind, id, count)
    if count == 0 then return end
    for _, known in ipairs(gains) do
        if known.type == kind and known.itemId == id then
            known.num = known.num + count
            return
        end
    end
    table.insert(gains, { type = kind, itemId = id, num = count })
end

local function give(player, data, gains)
    for _, reward in ipairs(gains) do rewards.give(player, data, reward.type, reward.itemId, reward.num) end
    return data
end

-- Experience, as so many of the book that suits the level.
local function booksOf(experience, level)
    local band = (level > 70 and 4) or (level > 50 and 3) or (level > 30 and 2) or 1
    local book = tables.constant("BURN_ITEM" .. band)
    local worth = lists.find(tables.rows("data/warrior/warrior_strengthen"), "item", book).experience
    return book, math.floor(experience / worth)
end

-- What his promotions have cost.
local function spentOnPromotion(warrior)
    local colour, spent = colours[rowOf(warrior.wid).colour_grade]:gsub(" ", "_"), { coins = 0, items = 0, souls = 0 }
    for promotion = 1, warrior.uplv do
        local row = tables.row("data/warrior/warrior_up_soul", promotion)
        for cost, sum in pairs(spent) do spent[cost] = sum + (row[cost .. "_" .. colour] or 0) end
    end
    return spent
end

-- And what the level of his skill has.
local function spentOnSkill(player, warrior)
    local grade = growth.skillOf(player, warrior).grade
    for _, row in ipairs(tables.rows("data/skill_lv/skill_lv_exp")) do
        if row.grade == grade and row.level == warrior.slv then return row["total experience"] end
    end
    return 0
end

local function promotionItem(warrior)
    return rowOf(warrior.wid).colour_grade == deepRed and spiritFeather or tables.constant("BURN_ITEM5")
end

local function refineWarrior(player, gains, warrior)
    local colour, base = colours[rowOf(warrior.wid).colour_grade], tables.rows("data/warrior/warrior_lianhua")[1]
    local spent, book, books = spentOnPromotion(warrior), booksOf(warrior.exp, warrior.lv)
    gain(gains, rewards.coins, 0, math.floor(spent.coins * refund) + base[colour .. " coins"])
    gain(gains, rewards.item, book, math.floor(books * 0.6 + 0.5) + base[colour .. " experience items"])
    gain(gains, rewards.item, promotionItem(warrior),
        math.floor(spent.items * refund) + spent.souls * base[colour .. " items per soul"] + base[colour .. " items"])
    gain(gains, rewards.item, tables.constant("BURN_ITEM6"), math.floor(spentOnSkill(player, warrior) * refund))
end

-- As many souls as would recruit him count as a new warrior.
local function refineSouls(player, gains, wid)
    refineWarrior(player, gains, { wid = wid, lv = 1, exp = 0, uplv = 0, slv = 1 })
end

local function refinePet(gains, pet)
    local book, books = booksOf(pet.petExp, pet.petLv)
    local base = tables.rows("data/pet/pet_reburn")[growth.petRow(pet).colour_grade]
    gain(gains, rewards.coins, 0, pet.petExp)
    gain(gains, rewards.item, book, books)
    if base then gain(gains, rewards.item, spiritFeather, pet.petUpExp * 100 + base.items) end
end

-- --- refining ---

local function list(value) return type(value) == "table" and value or refuse "badRequest" end

local function findSpare(player, wid)
    local warrior = lists.find(player.warriors, "wid", wid)
    if not warrior or places.isTaken(player, wid) then refuse "badRequest" end
    return warrior
end

local function takeSouls(player, wid, count)
    if owned.countSouls(player, wid) < count then refuse "tooFewSouls" end
    owned.changeSouls(player, wid, -count)
end

-- Each choice has one name, a warrior's id, with the kind of what is refined.
function RefiningNew.burned(player, a)
    local gains = {}
    for _, choice in ipairs(list(a.wids)) do
        for id, kind in pairs(list(choice)) do
            local wid = tonumber(id)
            if kind == warriorKind then
                refineWarrior(player, gains, findSpare(player, wid))
                owned.removeWarrior(player, wid)
            elseif kind == soulKind then
                takeSouls(player, wid, soulsToRecruit(wid))
                refineSouls(player, gains, wid)
            end
        end
    end
    return #gains > 0 and give(player, {}, gains) or refuse "badRequest"
end

function RefiningNew.burnedPet(player, a)
    local gains = {}
    for _, id in ipairs(list(a.pets)) do
        if lists.find(player.formations, "petid", id) then refuse "badRequest" end
        refinePet(gains, lists.remove(player.pets, "id", id) or refuse "badRequest")
    end
    return #gains > 0 and give(player, {}, gains) or refuse "badRequest"
end

-- Chooses the lowest grades, and nothing that is rare.
function RefiningNew.auto(player, a)
    local choices, count = {}, given.number(a.num, 1)
    local function offer(grade, wid, kind)
        if #choices < count and rowOf(wid).colour_grade == grade then
            table.insert(choices, { [tostring(wid)] = kind })
        end
    end
    for grade = 1, purple do
        for _, warrior in ipairs(player.warriors) do
            if not places.isTaken(player, warrior.wid) then offer(grade, warrior.wid, warriorKind) end
        end
        for _, soul in ipairs(player.souls) do
            if soul.num >= soulsToRecruit(soul.wid) then offer(grade, soul.wid, soulKind) end
        end
    end
    return { wids = choices }
end

-- All souls of one colour that would recruit somebody.
function RefiningNew.onkeyRefine(player, a)
    local data, gains = { delsouls = {} }, {}
    for _, soul in ipairs(player.souls) do
        local recruits = math.floor(soul.num / soulsToRecruit(soul.wid))
        if recruits > 0 and rowOf(soul.wid).colour_grade == a.color then
            table.insert(data.delsouls, { wid = soul.wid, num = recruits * soulsToRecruit(soul.wid) })
            for _ = 1, recruits do refineSouls(player, gains, soul.wid) end
        end
    end
    for _, soul in ipairs(data.delsouls) do takeSouls(player, soul.wid, soul.num) end
    return #gains > 0 and give(player, data, gains) or refuse "badRequest"
end

-- --- rebirth ---

local price = 50

-- All that he was raised with.
local function investedIn(player, warrior)
    local gains, spent = {}, spentOnPromotion(warrior)
    gain(gains, rewards.coins, 0, spent.coins)
    gain(gains, rewards.soul, warrior.wid, spent.souls)
    gain(gains, rewards.item, promotionItem(warrior), spent.items)
    gain(gains, rewards.item, booksOf(warrior.exp, warrior.lv))
    gain(gains, rewards.item, tables.constant("BURN_ITEM6"), spentOnSkill(player, warrior))
    gain(gains, rewards.item, tables.constant("ITEM_PEIYANGDAN"), warrior.developItemNum)
    return gains
end

function RefiningNew.rebornDrop(player, a) return { rewards = investedIn(player, findSpare(player, a.wid)) } end

-- The game adds the new warrior on its own, and knows him by his kind among the rewards.
function RefiningNew.reborn(player, a)
    local warrior = findSpare(player, a.wid)
    local data = pay(player, {}, { points = price })
    owned.removeWarrior(player, a.wid)
    give(player, data, investedIn(player, warrior))
    local reborn = owned.addWarrior(player, a.wid)
    reborn.dressId = warrior.dressId
    lists.add(data, "drops", { type = rewards.warrior, warrior = reborn })
    return data
end

return RefiningNew

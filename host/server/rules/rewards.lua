-- Rewards of every kind, described as the tables do: a kind, an id (none for an amount) and a count.
local lists = require "lists"
local owned = require "owned"
local tables = require "tables"
local tell = require "tell"

local rewards = {
    item = 1, package = 2, equip = 3, soul = 4, warrior = 5, coins = 6, points = 7, vip = 9, power = 12, dress = 15,
    arenaScore = 17, pill = 20, chi = 21, ling = 24, pet = 25, jiwu = 26,
}

-- As many as it takes to recruit him.
local function soulsForATwin(wid)
    local grade = tables.row("data/warrior/warrior_base_info", wid).real_grade
    return tables.row("data/warrior/warrior_grade_info", grade).souls_to_recruit
end

-- By kind: gives that many to the player and tells the game.
local givers = {}

local function drop(data, kind, member, value) lists.add(data, "drops", { type = kind, [member] = value }) end

local function ofUser(kind, member, memberOfUser)
    givers[kind] = function(player, data, _, count)
        tell.addOnBothSides(player, data, memberOfUser, count)
        drop(data, kind, member, count)
    end
end

local function counted(kind, member, memberOfPlayer)
    givers[kind] = function(player, data, _, count)
        player[memberOfPlayer] = player[memberOfPlayer] + count
        drop(data, kind, member, count)
        -- The game reads this after the rewards.
        if data[memberOfPlayer] then data[memberOfPlayer] = player[memberOfPlayer] end
    end
end

local function oneByOne(kind, member, add)
    givers[kind] = function(player, data, id, count)
        for _ = 1, count do drop(data, kind, member, add(player, id)) end
    end
end

ofUser(rewards.coins, "coin", "coin")
ofUser(rewards.points, "point", "point")
ofUser(rewards.power, "power", "pow")
counted(rewards.chi, "chi", "chiNum")
counted(rewards.arenaScore, "point", "arenaScore")
counted(rewards.ling, "point", "ling")
oneByOne(rewards.equip, "equip", owned.addEquip)
oneByOne(rewards.jiwu, "jw", owned.addJiwu)
oneByOne(rewards.pet, "pet", owned.addPet)
oneByOne(rewards.pill, "pill", owned.addPill)
oneByOne(rewards.dress, "dress", owned.addDress)

givers[rewards.item] = function(player, data, id, count)
    owned.changeItems(player, id, count)
    drop(data, rewards.item, "item", { itemId = id, num = count })
end
givers[rewards.package] = givers[rewards.item]

givers[rewards.soul] = function(player, data, wid, count)
    owned.changeSouls(player, wid, count)
    drop(data, rewards.soul, "soul", { wid = wid, num = count })
end

givers[rewards.warrior] = function(player, data, wid, count)
    for _ = 1, count do
        if lists.find(player.warriors, "wid", wid) then
            givers[rewards.soul](player, data, wid, soulsForATwin(wid))
        else
            drop(data, rewards.warrior, "warrior", owned.addWarrior(player, wid, player.user.lv))
        end
    end
end

givers[rewards.vip] = function(player, data, _, level)
    local user = player.user
    user.vip = math.max(user.vip, level)
    -- The way to the next level counts from where this one begins.
    user.tamount = math.max(user.tamount, tables.row("data/user/vips", level).points)
    data.user = data.user or {}
    data.user.tamount = user.tamount
    drop(data, rewards.vip, "vip", level)
end

-- `rewards.give(player, data, rewards.item, 2001, 3)`; one when there is no count. A warrior comes at the player's
-- level, or as souls when he is owned already.
function rewards.give(player, data, kind, id, count)
    local give = givers[kind] or error("no reward of kind " .. tostring(kind), 2)
    if count ~= 0 then give(player, data, id, count or 1) end
    return data
end

return rewards

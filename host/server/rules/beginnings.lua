-- What a player has on first entering a world.
local arena = require "arena"
local bossFight = require "boss_fight"
local campaign = require "campaign"
local days = require "days"
local experience = require "experience"
local friends = require "friends"
local growth = require "growth"
local guilds = require "guilds"
local lists = require "lists"
local mail = require "mail"
local owned = require "owned"
local profiles = require "profiles"
local rewards = require "rewards"
local rivals = require "rivals"
local tables = require "tables"
local tombs = require "tombs"
local tower = require "tower"

local beginnings = {}

-- Gives the player his first warrior, at the head of the line-up.
function beginnings.chooseLeader(player, wid)
    player.formations[1].wid = wid
    return owned.addWarrior(player, wid)
end

local function lastTutorialStep()
    local steps = tables.rows("data/rookie/tutorial")
    return steps[#steps].step
end

-- He has no warrior yet: the tutorial lets him choose one.
function beginnings.newcomer(player)
    player.user.coin, player.user.point = 5000, 100
    owned.changeItems(player, 2001, 2)
    owned.changeItems(player, tables.constant("ZHAOMULING_ITEM"), 3)
    mail.send(player, { kind = mail.welcome })
    friends.begin(player, {}, { 62 })
end

-- A newcomer who is spared the tutorial, with the warrior that it suggests.
function beginnings.unguided(player)
    beginnings.newcomer(player)
    beginnings.chooseLeader(player, lists.find(tables.rows("data/warrior/first_warrior_info"), "preselected", 1).warrior)
    player.lastStep = lastTutorialStep()
end

-- Four of the line-up who are up to the expedition. Beside it: a beginner, one who is ready to be reborn, one short of
-- the last promotion, and two more for the expedition.
local grown = {
    [104] = { level = 63, promotion = 0 },
    [105] = { level = 62, promotion = 0 },
    [106] = { level = 61, promotion = 0 },
    [107] = { level = 60, promotion = 0 },
    [111] = { level = 15, promotion = 0 },
    [112] = { level = 60, promotion = 10 },
    [110] = { level = 150, promotion = 19, isReborn = true },
    [115] = { level = 60, promotion = 0 },
    [116] = { level = 62, promotion = 0 },
}

-- Souls of warriors whom he has not met: enough for the first, too few for the second.
local strangers = { [113] = 15, [114] = 35 }

local function gatherBand(player)
    for wid = 101, 116 do
        local place = wid - 100
        if not strangers[wid] then
            local known = grown[wid] or { level = 51 - place, promotion = 0 }
            local warrior = growth.set(player, owned.addWarrior(player, wid, known.level), { uplv = known.promotion })
            warrior.isReincarnation = known.isReborn and 1 or 0
            if player.formations[place] then player.formations[place].wid = wid end
        end
        owned.changeSouls(player, wid, strangers[wid] or 20 + 10 * place)
    end
    for place, row in ipairs(tables.rows("data/pet/pet")) do
        local pet = owned.addPet(player, row.id, 35 - 5 * place)
        if place <= 2 then player.formations[place].petid = pet.id end
    end
    -- The third is left to be bought.
    owned.addDress(player, 501)
    owned.addDress(player, 502)
end

local function armBand(player)
    for place, position in ipairs(player.formations) do
        owned.arm(player, position, math.max(1, 4 - math.floor(place / 2)))
    end
    for jwid = 1301, 1304 do
        owned.addJiwu(player, jwid, 10).wid = player.formations[1].wid
        owned.addJiwu(player, jwid)
    end
end

-- Spare pieces in every state, and copies to feed to them.
local function improveSpares(player)
    local function add(eid, level, state)
        local piece = owned.addEquip(player, eid, level)
        for member, value in pairs(state or {}) do piece[member] = value end
    end
    add(1004, 40, { star = 2, exp = 100 })
    add(1014, 40, { star = 3 })
    add(1024, 60, { star = 9, breach = 2 })
    add(1006, 60, {
        refining = 5, refiningExp = 1800, wash_item = 50,
        ext_attr = { { type = 1, value = 62 }, { type = 1, value = 48 }, { type = 3, value = 210 }, { type = 5, value = 2.4 } },
    })
    -- Just short of the last level.
    add(1103, 14, { exp = 20500 })
    for _ = 1, 3 do
        for _, eid in ipairs({ 1004, 1014, 1102 }) do add(eid) end
    end
    owned.addJiwu(player, 1301, 9)
    owned.addJiwu(player, 1303, 39)
end

-- So few tickets for card draws, and bells for the arena's shop, that he soon pays with jade; and what he runs out of
-- in the dungeon.
local scarce = { [2161] = 1, [2162] = 1, [2180] = 1, [9093] = 2, [9094] = 5, [9095] = 1 }

local function fillBags(player)
    local onlyShown = {}
    for _, name in ipairs({ "ITEM_COIN", "ITEM_POINT", "ITEM_POWER", "ITEM_CHINUM" }) do
        onlyShown[tables.constant(name)] = true
    end
    for _, row in ipairs(tables.rows("data/item/items")) do
        local count = scarce[row.id] or row["can be used"] == 1 and 10 or 200
        if not onlyShown[row.id] then owned.changeItems(player, row.id, count) end
    end
    for _, row in ipairs(tables.rows("data/equip/equips")) do owned.addEquip(player, row.id) end
    for _, row in ipairs(tables.rows("data/MagicArray/MagicArray")) do
        local array = owned.addEquip(player, row.id)
        if row.grade == 2 then player.arrayInUse = array.id end
    end
    for _, row in ipairs(tables.rows("data/alchemy/alchemys")) do owned.addPill(player, row.id) end
    -- One level short of the highest.
    owned.addPill(player, 3009).lv = 9
    owned.changeItems(player, tables.constant("ITEM_ALCHEMY"), 4800)
    player.chiNum = 5000
end

-- Something short and something long on each tab.
local function fillMailbox(player)
    mail.send(player, { kind = mail.newLevel, params = { lv = player.user.lv }, rewards = { { rewards.points, 0, 50 } } })
    mail.send(player, {
        text = "The elders of three villages have heard who kept the marsh road open through the winter. They are not " ..
            "rich, and they argued for two days about what a hero needs. In the end everybody gave a little of " ..
            "everything, the miller's daughter added the dumplings, and a hermit sent 100 chi.",
        rewards = {
            { rewards.item, 2001, 5 }, { rewards.coins, 0, 20000 }, { rewards.soul, 110, 5 }, { rewards.equip, 1004, 1 },
            { rewards.chi, 0, 100 },
        },
    })
    mail.send(player, { kind = mail.welcome })
    mail.send(player, {
        text = "The ferry at Dragon Gorge runs again, but only by daylight. After dark the river belongs to somebody " ..
            "else. Travellers are asked to wait at the inn, to pay for broken oars, and not to throw stones at " ..
            "anything in the water that looks back. The ferryman thanks all who helped to mend the landing.",
    })
    mail.send(player, { text = "See you at the gorge?", from = rivals.get(7) })
    mail.send(player, {
        text = "I have walked up the river for six days now, and I am no nearer to the spring than the frogs are. My " ..
            "archers want to turn back. My cook wants to turn back. The only one who still believes in me is the " ..
            "tiger cub, and he believes in anybody with a sausage. Write to me, or I shall start talking to the reeds.",
        from = rivals.get(11),
    })
end

-- He leads it, with two assistants. Three more ask to be let in.
local function leadGuild(player)
    local first = guilds.firstFree
    player.guild = {
        id = 100, name = "Willow Banner", founder = player.user.uid, leader = player.user.uid, assistants = { first, first + 1, 0 },
        founded = front.time() - 300 * days.length, announcement = "Tea at dawn, bandits at noon.", contribution = 9400,
        king = 340000, knight = 190, members = { guilds.member(player.user.uid, 1650) }, applicants = {},
        notices = { guilds.tellJoined(rivals.nameOf(first + 10)) },
    }
    for place = 0, 10 do table.insert(player.guild.members, guilds.member(first + place, 1500 - 130 * place)) end
    for place = 11, 13 do table.insert(player.guild.applicants, { id = place, uid = first + place }) end
    -- He has fought yesterday.
    local fight = bossFight.of(player)
    fight.day, fight.damage, fight.gained, fight.attacks = fight.day - 1, 5 * profiles.fight(player), 9000, 5
end

function beginnings.veteran(player)
    local user = player.user
    user.lv, user.exp, user.coin, user.point = 50, experience.totalFor(50), 2000000, 20000
    user.vip, user.tamount, user.charged = 4, tables.row("data/user/vips", 4).points, true
    player.privileges = { { id = 1, endTs = front.time() + 30 * days.length } }
    campaign.winUpTo(player, 1013)
    player.lastStep = lastTutorialStep()
    -- Enough for one more level.
    player.sword = { level = 19, point = 230 }
    arena.enter(player, 24)
    player.arenaScore = 2500
    tower.enter(player, 20, 150)
    gatherBand(player)
    armBand(player)
    fillBags(player)
    improveSpares(player)
    fillMailbox(player)
    -- Some have just been here, and one has been away for weeks.
    friends.begin(player, { 5, 6, 7, 8, 9, 10, 11, 12 }, { 14, 27, 40 })
    player.dungeon = { cleared = { 1, 2 } }
    -- He is in the cup of his first day.
    player.cup = { next = profiles.snapshot(player), nextDay = days.of() }
    leadGuild(player)
    tombs.enter(player)
end

return beginnings

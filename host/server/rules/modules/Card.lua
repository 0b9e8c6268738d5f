local chance = require "chance"
local festival = require "festival"
local given = require "given"
local lists = require "lists"
local owned = require "owned"
local pay = require "pay"
local refuse = require "refuse"
local rewards = require "rewards"
local tables = require "tables"
local tasks = require "tasks"

local Card = {}

-- One token for souls of that warrior. The activity in which more warriors can be chosen is not on.
function Card.useSoulToken(player, a)
    local row = tables.row("data/warrior_soul/warrior_soul", a.wid)
    if not row or row.always ~= 1 then refuse "badRequest" end
    if row.must_own == 1 and not lists.find(player.warriors, "wid", a.wid) then refuse "badRequest" end
    local data = pay(player, {}, { items = { [tables.constant("ITEM_SOUL_EXCHANGE")] = 1 } })
    return rewards.give(player, data, rewards.soul, a.wid, row.rate)
end

-- --- draws ---

local token, premium, premiumTen, special, specialTen = 1, 3, 4, 5, 6

-- By type. The warriors who come are of the real grades from `least` to `most`.
local kinds = {
    { price = 0, ticket = "ZHAOMULING_ITEM", least = 1, most = 2 },
    { price = 100, ticket = "YIJIDANGQIANGCARD", least = 2, most = 3 },
    { price = 280, ticket = "WANFUMOKAICARD", least = 3, most = 5 },
    { price = 2520, least = 3, most = 5 },
    { price = 280, ticket = "WANFUMOKAICARD", least = 3, most = 5 },
    { price = 2520, least = 3, most = 5 },
}

-- Of the premium draws, one of so many brings a warrior of the fourth grade, and one an item for the exchange. The
-- festival draws count by themselves.
local heroicEvery, exchangeEvery, heroic = 10, 15, 4

local function stateOf(player)
    player.cards = player.cards or {}
    for type, kind in ipairs(kinds) do
        local free = tables.row("data/lottery/lottery", type)["free draws"]
        local new = { type = type, times = free, ts = 0, price = kind.price, is_paid = false }
        player.cards[type] = player.cards[type] or new
    end
    return player.cards
end

local function countersOf(player, type)
    player.festivalDraws = player.festivalDraws or {}
    local counters = type >= special and player.festivalDraws or player
    counters.untilHeroic = counters.untilHeroic or heroicEvery - 1
    counters.untilExchange = counters.untilExchange or exchangeEvery - 1
    return counters
end

local function tellCounters(player, data)
    local palace, plumFestival = countersOf(player, premium), countersOf(player, special)
    data.HardDrawNum, data.HardSoulTokenNum = palace.untilHeroic, palace.untilExchange
    data.ActiveDrawNum, data.ActiveSoulTokenNum = plumFestival.untilHeroic, plumFestival.untilExchange
    return data
end

local function waitOf(player, type)
    if type == premium and player.user.monthcard then return 86400 end
    return tables.row("data/lottery/lottery", type)["seconds between free draws"]
end

-- The day's free draws, or the single one that comes back with the end of its wait.
local function renew(player, card)
    local most = tables.row("data/lottery/lottery", card.type)["free draws"]
    local isOver = front.time() >= card.ts + waitOf(player, card.type)
    if most == 1 and isOver then card.times = 1 end
    if most > 1 and not player.today.drawsRenewed then
        card.times, player.today.drawsRenewed = most, true
    end
    return isOver and card.times > 0 and waitOf(player, card.type) > 0
end

-- All that the game needs to know of them.
function Card.tell(player, data)
    for _, card in ipairs(stateOf(player)) do renew(player, card) end
    data.cards = player.cards
    return tellCounters(player, data)
end

function Card.get(player) return Card.tell(player, {}) end

-- The village takes its token even for a free draw that the server does not know of.
local function payFor(player, data, card, kind)
    local ticket = kind.ticket and tables.constant(kind.ticket)
    if ticket and (card.type == token or owned.countItems(player, ticket) > 0) then
        return pay(player, data, { items = { [ticket] = 1 } })
    end
    card.is_paid = true
    return pay(player, data, { points = kind.price })
end

local function warriorOf(player, least, most)
    local candidates = {}
    for _, row in ipairs(tables.rows("data/warrior/warrior_handbook")) do
        local base = tables.row("data/warrior/warrior_base_info", row.warrior)
        if base and base.real_grade >= least and base.real_grade <= most then table.insert(candidates, base.id) end
    end
    return chance.pick(player, candidates)
end

local function drawOne(player, data, kind, counters)
    local least = kind.least
    if counters then
        if counters.untilHeroic == 0 then least = heroic end
        counters.untilHeroic = (counters.untilHeroic - 1) % heroicEvery
        if counters.untilExchange == 0 then
            rewards.give(player, data, rewards.item, tables.constant("ITEM_SOUL_EXCHANGE"))
        end
        counters.untilExchange = (counters.untilExchange - 1) % exchangeEvery
    end
    rewards.give(player, data, rewards.warrior, warriorOf(player, least, kind.most))
end

function Card.draw(player, a)
    local type = given.number(a.type, 1)
    local card, kind = stateOf(player)[type], kinds[type]
    if not card then refuse "badRequest" end
    local data, isFree = {}, renew(player, card)
    local pays = given.number(a.cost) == 1
    if isFree and not pays then
        card.times, card.ts = card.times - 1, front.time()
    elseif pays or type == token then
        payFor(player, data, card, kind)
    else
        refuse "badRequest"
    end
    local draws = (type == premiumTen or type == specialTen) and 10 or 1
    for _ = 1, draws do drawOne(player, data, kind, type >= premium and countersOf(player, type) or nil) end
    data.card = card
    festival.earnSoulPoints(player, data, type)
    return tasks.count(player, tellCounters(player, data), "draws", draws)
end

return Card

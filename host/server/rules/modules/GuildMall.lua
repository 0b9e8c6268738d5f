local chance = require "chance"
local guilds = require "guilds"
local refuse = require "refuse"
local rewards = require "rewards"
local tables = require "tables"

local GuildMall = {}

local refreshesADay = 3

-- Puts goods that the offer lacks into the cells that the guild's level has opened since.
local function fill(player, items)
    local cells = tables.constant("GUILD_MALL_CELL_INIT") +
        math.floor(guilds.brief(guilds.own(player)).lv / tables.constant("GUILD_MALL_CELL_STEP"))
    if #items >= cells then return items end
    local isOffered, others = {}, {}
    for _, id in ipairs(items) do isOffered[id] = true end
    for _, row in ipairs(tables.rows("data/guild/guild_mall")) do
        if not isOffered[row.id] then table.insert(others, row.id) end
    end
    chance.shuffle(player, others)
    for place = 1, math.min(cells - #items, #others) do table.insert(items, others[place]) end
    return items
end

-- Today's offer: the goods in each open cell, and the cells that the player has emptied.
local function offerOf(player)
    local today = player.today
    today.guildMall = today.guildMall or { refresh_count = refreshesADay, items = {}, exchange_members = {} }
    fill(player, today.guildMall.items)
    return today.guildMall
end

-- The member "guildMall" of an answer; nil without a guild.
function GuildMall.tell(player) return player.guild and offerOf(player) end

local function spend(player, contribution)
    local self = guilds.self(player)
    if self.remaining < contribution then refuse "tooFewPoints" end
    self.remaining = self.remaining - contribution
    return self.remaining
end

function GuildMall.refresh(player)
    local offer = offerOf(player)
    if offer.refresh_count < 1 then refuse "noTimesLeft" end
    local left = spend(player, tables.constant("GUILD_MALL_REFRESH_COST"))
    offer.refresh_count, offer.items, offer.exchange_members = offer.refresh_count - 1, fill(player, {}), {}
    return { guildMall = offer, remainConValue = left }
end

function GuildMall.exchange(player, a)
    local offer = offerOf(player)
    local row = tables.row("data/guild/guild_mall", offer.items[a.exchangeId] or 0) or refuse "badRequest"
    for _, cell in ipairs(offer.exchange_members) do
        if cell == a.exchangeId then refuse "alreadyTaken" end
    end
    local left = spend(player, row.price)
    table.insert(offer.exchange_members, a.exchangeId)
    local data = { guildMall = offer, remainConValue = left }
    return rewards.give(player, data, row.reward_kind, row.reward_id, row.count)
end

return GuildMall

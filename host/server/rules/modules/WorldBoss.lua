-- The world boss. The game works the damage out by itself.
local days = require "days"
local given = require "given"
local profiles = require "profiles"
local rankings = require "rankings"
local refuse = require "refuse"
local rewards = require "rewards"
local tables = require "tables"

local WorldBoss = {}

local function today(player)
    player.today.worldBoss = player.today.worldBoss or { playNum = 0, raidNum = 0, damages = 0 }
    return player.today.worldBoss
end

function WorldBoss.get(player) return { worldBoss = today(player) } end

function WorldBoss.start(player)
    local state = today(player)
    if state.playNum >= tables.constant("WORLD_BOSS_TIMES_LIMIT") then refuse "noTimesLeft" end
    state.playNum = state.playNum + 1
    player.isAttackingBoss = true
    return { fight = profiles.fight(player) }
end

-- --- the report ---

local damagePerCoin, hitsPerPill, pill = 10, 4, 2007

-- Each start allows one.
function WorldBoss.play(player, a)
    if not player.isAttackingBoss or type(a.damages) ~= "table" then refuse "badRequest" end
    player.isAttackingBoss = nil
    local hits, damage = 0, 0
    for _, hit in ipairs(a.damages) do
        damage = damage + given.number(hit)
        if hit > 0 then hits = hits + 1 end
    end
    local state = today(player)
    state.raidNum, state.damages = state.raidNum + hits, state.damages + damage
    local data = rewards.give(player, {}, rewards.coins, 0, math.floor(damage / damagePerCoin))
    return rewards.give(player, data, rewards.item, pill, math.floor(hits / hitsPerPill))
end

-- --- the ranking ---

local fewestHits, mostHits = 12, 60

-- Some try harder than others, and each day somebody else.
local function damageOfRival(entry)
    local hits = fewestHits + (entry.userId * 29 + days.of() * 17) % (mostHits - fewestHits)
    return hits * math.floor(600 * (entry.fight / 1000) ^ 0.6)
end

function WorldBoss.rank(player)
    local rows = {}
    for _, entry in ipairs(rankings.everybody(player)) do
        local isSelf = entry.userId == player.user.uid
        local damage = isSelf and today(player).damages or damageOfRival(entry)
        if damage > 0 then
            table.insert(rows, { userId = entry.userId, name = entry.name, lv = entry.level, fight = entry.fight, damages = damage })
        end
    end
    return { worldBossRank = rankings.sort(rows, "damages") }
end

return WorldBoss

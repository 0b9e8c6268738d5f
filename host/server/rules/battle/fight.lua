-- `local stars, record = fight(player, sides.ofPlayer(player), sides.ofMonsters(band), scene, map)`
-- Without a scene they meet on the arena's battlefield.
-- In each round everybody has a turn, the fastest first; every third turn is a skill. The left side wins stars by the
-- health that it keeps, and none when it falls or the rounds run out. The sides are used up; what a list of
-- `sides.ofChosen` says of its warriors' health comes up to date.
local Record = require "battle.record"
local chance = require "chance"
local tables = require "tables"

local arena = 201
local lastRound = 15
local jointChance = 0.4
local blows = {
    { chance = 0.06, factor = 0, flags = Record.dodged },
    { chance = 0.14, factor = 1.5, flags = Record.critical },
    { chance = 0.08, factor = 0.6, flags = Record.blocked },
}
local plainBlow = { factor = 1, flags = 0 }

-- A buff multiplies a quality, or takes a share of the full health before each turn.
local buffTurns = 2
local buffs = { { attack = 1.2 }, { defence = 1.3 }, { attack = 0.8 }, { drain = 0.04 }, { drain = 0.06 } }
local buffOfSkill = { [11] = 5, [12] = 4, [17] = 1, [18] = 5, [19] = 2, [20] = 3, [29] = 3 }

-- --- whom a skill reaches ---

local function those(fighters, test)
    local found = {}
    for _, fighter in ipairs(fighters) do
        if test(fighter) then table.insert(found, fighter) end
    end
    return found
end

local function isAlive(fighter) return fighter.hp > 0 end

local function isInFront(fighter) return fighter.position % 2 == 1 end

-- The other row when that one is empty.
local function rowOf(foes, front)
    local row = those(foes, function(foe) return isInFront(foe) == front end)
    return #row > 0 and row or foes
end

local function columnOf(foes)
    local first = rowOf(foes, true)[1]
    return those(foes, function(foe) return math.abs(foe.position - first.position) <= 3 end)
end

-- By the zone of the skill table.
local zones = {
    function(foes) return { rowOf(foes, true)[1] } end,
    function(foes) return rowOf(foes, true) end,
    function(foes) return rowOf(foes, false) end,
    columnOf,
    function(foes) return foes end,
    function(_, friends) return friends end,
}

-- --- a turn ---

local Battle = {}
Battle.__index = Battle

local function strength(fighter, quality)
    return fighter[quality] * (fighter.buff and buffs[fighter.buff][quality] or 1)
end

function Battle:hurt(target, amount, flags)
    amount = math.ceil(amount)
    target.hp = math.max(0, target.hp - amount)
    self.record:damage(target, amount, flags)
end

function Battle:drawBlow()
    for _, blow in ipairs(blows) do
        if chance.hits(self.player, blow.chance) then return blow end
    end
    return plainBlow
end

-- False for a miss.
function Battle:strike(actor, target, ratio)
    local attack, blow = strength(actor, "attack"), self:drawBlow()
    self:hurt(target, ratio * blow.factor * attack * attack / (attack + strength(target, "defence")), blow.flags)
    return blow.factor > 0
end

-- The game heals nobody beyond the health that he came with.
function Battle:heal(actor, target, ratio)
    local amount = math.ceil(ratio * strength(actor, "attack"))
    target.hp = math.min(target.firstHp, target.hp + amount)
    self.record:heal(target, amount)
    return true
end

-- The skill's row, and who joins in.
function Battle:chooseSkill(actor, friends)
    local joint = tables.row("data/skill/skill", actor.row.joint_skill)
    local partners = those(friends, function(friend)
        return friend ~= actor and friend.row.joint_skill == actor.row.joint_skill
    end)
    if joint and #partners > 0 and chance.hits(self.player, jointChance) then return joint, partners end
    return tables.row("data/skill/skill", actor.skill), {}
end

function Battle:act(actor, mayUseSkill)
    local foes, friends = those(actor.foes, isAlive), those(actor.side, isAlive)
    local skill, partners
    if mayUseSkill then skill, partners = self:chooseSkill(actor, friends) end
    if not skill or skill.grade == 0 then
        self.record:attack(actor)
        return self:strike(actor, chance.pick(self.player, rowOf(foes, true)), 1)
    end
    local targets, buff = zones[skill.zone](foes, friends), buffOfSkill[skill.id]
    self.record:skill(actor, skill.id, targets[1], partners)
    for _, target in ipairs(targets) do
        local affect = target.side == actor.side and self.heal or self.strike
        if affect(self, actor, target, skill["attack ratio"]) and buff and isAlive(target) and not target.buff then
            target.buff, target.buffTurns = buff, buffTurns
            self.record:addBuff(target, buff)
        end
    end
end

function Battle:bearBuff(actor)
    local id = actor.buff
    if actor.buffTurns == 0 then
        actor.buff = nil
        self.record:buffTick(actor, id)
        return self.record:removeBuff(actor, id)
    end
    actor.buffTurns = actor.buffTurns - 1
    if buffs[id].drain then
        self.record:buffTick(actor, id)
        self:hurt(actor, actor.maxHp * buffs[id].drain, 0)
    end
end

-- --- the whole ---

local function healthOf(side)
    local kept, full = 0, 0
    for _, fighter in ipairs(side) do kept, full = kept + fighter.hp, full + fighter.maxHp end
    return kept > 0 and kept / full or 0
end

local function leaveFallenBehind(side)
    for place = #side, 1, -1 do
        if side[place].hp == 0 then table.remove(side, place) end
    end
end

-- Everybody, in the order of their turns.
local function lineUp(left, right)
    local order = {}
    for _, side in ipairs({ left, right }) do
        leaveFallenBehind(side)
        for place, fighter in ipairs(side) do
            table.insert(order, fighter)
            fighter.id, fighter.place, fighter.side, fighter.foes = #order, place, side, side == left and right or left
            fighter.hp = math.ceil(fighter.hp)
            fighter.firstHp, fighter.maxHp = fighter.hp, fighter.maxHp or fighter.hp
        end
    end
    table.sort(order, function(a, b) return a.speed > b.speed or a.speed == b.speed and a.id < b.id end)
    return order
end

function Battle:playRounds(order)
    for round = 1, lastRound do
        for _, actor in ipairs(order) do
            if healthOf(actor.side) == 0 or healthOf(actor.foes) == 0 then return end
            if isAlive(actor) and actor.buff then self:bearBuff(actor) end
            if isAlive(actor) then self:act(actor, (round + actor.place) % 3 == 1) end
        end
    end
end

local function writeDownHealth(order)
    for _, fighter in ipairs(order) do
        if fighter.chosenAs then fighter.chosenAs.health = fighter.hp / fighter.maxHp end
    end
end

return function(player, left, right, scene, map)
    local order = lineUp(left, right)
    local battle = setmetatable({ player = player, record = Record.new(left, right) }, Battle)
    battle:playRounds(order)
    writeDownHealth(order)
    local health = healthOf(left)
    local stars = healthOf(right) > 0 and 0 or health >= 0.5 and 3 or health >= 0.25 and 2 or 1
    return stars, battle.record:bytes(scene or arena, map or 0, stars)
end

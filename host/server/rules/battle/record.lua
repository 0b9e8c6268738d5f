-- Writes a battle in the binary form that the game replays. A result joins the latest action.
local Record = {}
Record.__index = Record

local attack, skill, buffTick = 1, 2, 3
local damage, addBuff, removeBuff, heal = 1, 2, 3, 4

Record.critical, Record.dodged, Record.blocked = 1, 2, 4

local function u16(number) return string.char(number % 256, math.floor(number / 256) % 256) end
local function u32(number) return u16(number % 65536) .. u16(math.floor(number / 65536)) end
local function flag(truth) return truth and "\1" or "\0" end
local u8 = string.char

local function list(members) return u8(#members) .. table.concat(members) end

local function unitOf(fighter)
    local weight, shown, halos = u32(10000), flag(true), flag(false)
    return u8(fighter.id) .. u32(fighter.row.id) .. u16(fighter.level) .. u32(fighter.maxHp) .. u32(fighter.hp)
        .. u8(fighter.position, 0) .. weight .. flag(fighter.isBoss) .. u32(fighter.dress or 0) .. shown .. halos
end

local function forceOf(side, id)
    local name, units, speed = side.name:sub(1, 255), {}, 0
    for i, fighter in ipairs(side) do units[i], speed = unitOf(fighter), speed + fighter.speed end
    return u8(id, #name) .. name .. u32(speed) .. u32(side.userId or 0) .. flag(not side.userId) .. u16(side.level)
        .. list(units)
end

-- Takes the sides as they stand now.
function Record.new(left, right)
    return setmetatable({ forces = { forceOf(left, 1), forceOf(right, 2) }, actions = {} }, Record)
end

function Record:act(type, actor, rest) table.insert(self.actions, { head = u8(type, actor.id) .. rest }) end

function Record:attack(actor) self:act(attack, actor, "") end

function Record:skill(actor, id, target, partners)
    local onOwnSide, ids = target.side == actor.side and 64 or 0, {}
    for i, partner in ipairs(partners) do ids[i] = u8(partner.id) end
    self:act(skill, actor, u32(id) .. u8(target.position + onOwnSide) .. list(ids))
end

function Record:buffTick(actor, id) self:act(buffTick, actor, u32(id)) end

function Record:result(type, target, rest) table.insert(self.actions[#self.actions], u8(type, target.id) .. rest) end

function Record:damage(target, amount, flags) self:result(damage, target, u32(amount) .. u8(flags)) end

function Record:heal(target, amount) self:result(heal, target, u32(amount) .. flag(false)) end

function Record:addBuff(target, id) self:result(addBuff, target, u32(id)) end

function Record:removeBuff(target, id) self:result(removeBuff, target, u32(id)) end

-- The left side has won when there are stars.
function Record:bytes(scene, map, stars)
    local actions = {}
    for i, action in ipairs(self.actions) do actions[i] = action.head .. list(action) end
    return u32(scene) .. u32(map) .. u8(stars, stars > 0 and 1 or 2) .. list(self.forces) .. u16(#actions)
        .. table.concat(actions)
end

return Record

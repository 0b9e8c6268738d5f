-- Who may log in. An account has a number for good and a name, which is its id on the platform; a guest's name is
-- drawn by lot and is all that the guest has to show.
local refuse = require "refuse"
local saved = require "saved"

local accounts = {}

local function readAll() return saved.read("accounts") or {} end

local function find(name)
    for _, account in ipairs(readAll()) do
        if account.name == name then return account end
    end
end

local function store(account)
    local all = readAll()
    account.number = account.number or #all + 1
    all[account.number] = account
    saved.write("accounts", all)
    return account
end

local function create(name, kind) return { name = name, kind = kind, worlds = {} } end

local function checkName(name)
    if type(name) ~= "string" or name == "" then refuse "badName" end
    if find(name) then refuse "nameTaken" end
    return name
end

local function setPassword(account, password, again)
    if type(password) ~= "string" or password == "" then refuse "badPassword" end
    if password ~= again then refuse "passwordsDiffer" end
    account.salt = assert(front.randomToken())
    account.hash = assert(front.hashPassword(password, account.salt))
    return store(account)
end

function accounts.get(number) return readAll()[number] end

function accounts.named(name) return find(name) or refuse "unknownAccount" end

function accounts.check(name, password)
    local account = accounts.named(name)
    if not account.hash or account.hash ~= front.hashPassword(password, account.salt) then
        refuse "wrongPassword"
    end
    return account
end

-- The guest of that name, or a new one.
function accounts.guest(name)
    local account = find(name)
    if account and account.kind == "guess" then return account end
    return store(create("guest-" .. front.randomToken(), "guess"))
end

-- The account of somebody whom a social network vouches for.
function accounts.social(name, network)
    name = network .. ":" .. name
    local account = find(name) or store(create(name, network))
    return account.kind == network and account or refuse "nameTaken"
end

function accounts.register(name, password, again)
    return setPassword(create(checkName(name), "named"), password, again)
end

function accounts.changePassword(name, old, password, again)
    setPassword(accounts.check(name, old), password, again)
end

-- A guest takes a name and keeps all players. Who asks again has not heard the answer.
function accounts.bind(guest, name, password, again)
    local bound = find(name)
    if bound and bound.wasGuest == guest then return accounts.check(name, password) end
    local account = accounts.named(guest)
    if account.kind ~= "guess" then refuse "unknownAccount" end
    account.name, account.kind, account.wasGuest = checkName(name), "named", guest
    setPassword(account, password, again)
end

function accounts.addWorld(account, id)
    for _, known in ipairs(account.worlds) do
        if known == id then return end
    end
    table.insert(account.worlds, id)
    store(account)
end

function accounts.worldsOf(name)
    local account = find(name)
    return account and account.worlds or {}
end

return accounts

-- Where requests come in: by the last part of its path each finds its page.
local accounts = require "accounts"
local announcements = require "announcements"
local game = require "game"
local json = require "json"
local refuse = require "refuse"
local worlds = require "worlds"

-- Forgotten when the servers end: the account's number under its cookie, and under its ticket.
local sessions, tickets = {}, {}
local socialNetworks = { ["2"] = "facebook", ["3"] = "google" }

local function accountOf(request) return sessions[request.cookie:match("session=%x+")] end

local function logIn(request, account)
    -- A game that is logged in keeps its session: it logs in again each midnight, and may not hear the answer.
    if accountOf(request) ~= account.number then
        -- The account's earlier one ends: two games that play at once would not hear of each other.
        for cookie, number in pairs(sessions) do
            if number == account.number then sessions[cookie] = nil end
        end
        request.setCookie = "session=" .. front.randomToken()
        sessions[request.setCookie] = account.number
    end
    return { plat_id = account.name, account_type = account.kind }
end

-- The actions of the account server.
local accountActions = {
    UserRegister_regVemora = function(a) accounts.register(a.un, a.p, a.rp) end,
    UserRegister_resetVemoraPassword = function(a) accounts.changePassword(a.un, a.op, a.p, a.rp) end,
    UserRegister_bindAccount = function(a) accounts.bind(a.guessId, a.un, a.p, a.rp) end,
    UserServer_get = function(a) return { servers = accounts.worldsOf(a.platId) } end,
}

-- Pages that answer with a code, a time stamp and the data that they return.
local pages = {}

pages["interface.php"] = function(request, query)
    local module, action, parameters = query.s or "", query.m or "", json.decode(query.a) or {}
    local ofAccount = accountActions[module .. "_" .. action]
    if ofAccount then return ofAccount(parameters) end
    local world = worlds.enter(request.path)
    local account = accountOf(request) or refuse "notLoggedIn"
    return game(world, account, module, action, parameters)
end

pages["guess_login.php"] = function(request, query)
    worlds.enter(request.path)
    return logIn(request, accounts.guest(query.u))
end

pages["login2.php"] = function(request, query)
    worlds.enter(request.path)
    local account = accounts.named(query.u)
    -- A guest comes this way after a look at the login dialog; the answer tells the game what the account is.
    local isProven = account.kind == "guess" or tickets[query.s] == account.number
    return logIn(request, isProven and account or accounts.check(query.u, query.p))
end

-- Only who comes from a social network gets a ticket that holds; the others still show their password.
pages["login_cb2.php"] = function(_, query)
    local network = socialNetworks[query.lt]
    local account = network and accounts.social(query.u or "", network) or accounts.named(query.u)
    local ticket = front.randomToken()
    tickets[ticket] = network and account.number
    local auth = { expire = front.time() + 86400, sig = ticket }
    return { plat_id = account.name, account_type = account.kind, plat_auth = auth }
end

pages["register.php"] = function(request, query)
    return logIn(request, accounts.register(query.u, query.p, query.rp))
end

pages["resetpw.php"] = function(_, query) accounts.changePassword(query.u, query.op, query.p, query.rp) end

pages["announce"] = function() return { announces = announcements } end

pages["checkMaint.php"] = function(request) worlds.enter(request.path) end

-- Pages whose whole body is what they return.
local plainPages = {}

plainPages["server.php"] = function()
    local list = {}
    for i, world in ipairs(worlds) do
        list[i] = { id = world.id, sid = world.id, name = world.name, s = world.status }
    end
    return list
end

-- Whichever application asks is the newest.
plainPages["version.php"] = function(query)
    local published = json.decode(front.readPublished("platform/version.json")) or {}
    return { version = query.v, res = tostring(published.res or 0) }
end

-- The publisher's guide, as a browser shows it.
local guide = [[
<!doctype html><meta charset="utf-8"><title>Jade Banner</title>
<body style="font: 20px serif; background: #0f2f36; color: #f6eed8; max-width: 30em; margin: 2em auto">
<h1>The road to the Jade Banner</h1>
<p>Stuck on a map? Strengthen the gear of your leader first, then promote those who stand in front.</p>
<p>Warriors who know each other fight better: look at their fates before you change the line-up.</p>
<p>Power comes back while you sleep. Spend it before you do.</p>
]]

local function withTrace(fault) return type(fault) == "table" and fault or debug.traceback(fault, 2) end

local function answer(page, request, query)
    local done, data, record = xpcall(function() return page(request, query) end, withTrace)
    if not done and type(data) ~= "table" then error(data, 0) end
    local body = json.encode({ code = done and "0000" or data.code, data = done and data or {}, ts = front.time() })
    return record and string.char(#record % 256, math.floor(#record / 256)) .. record .. body or body
end

-- Returns the status, the body and the cookie to set.
return function(path, query, cookie)
    local download = path:match("^/download/[^/]+/[^/]+/(.+)$")
    if download then
        local content = front.readPublished(download)
        return content and 200 or 404, content
    end
    local name = path:match("[^/]*$")
    if name == "strategy" then return 200, guide end
    if plainPages[name] then return 200, json.encode(plainPages[name](query)) end
    if not pages[name] then return 404 end
    local request = { path = path, cookie = cookie }
    local body = answer(pages[name], request, query)
    return 200, body, request.setCookie
end

-- The features that are open for a while. The screen's user object is the id of the one that is shown.
local Page = require "scripts.page"

local screen = this
local weeklies = DataManager:sharedDataManager():getWeeklyModel()
local center = NotificationCenter:sharedNotificationCenter()

-- By the feature's id; the type is the one in data/weekly. `over` is said when there is nothing left to do.
local places = {
    [kNavChess] = {
        type = 1, picture = "icon_weekly45", title = "Chess under the Pines", deed = "Play",
        text = "Old Pine sits at his board and nods at the empty seat. Whoever makes him think is paid for it.",
        over = "Old Pine is still thinking about the last move. He plays again another day.",
    },
    [kNavMirage] = {
        type = 2, picture = "icon_weekly46", title = "The Mirage", deed = "Walk in",
        text = "A city of glass stands over the dunes. Those who have walked its streets came back thirsty, but not with empty hands.",
        over = "Only light is left where the city stood. It comes back another day.",
    },
    [kNavLoulan] = {
        type = 3, picture = "icon_weekly51", title = "The Walls of Loulan", deed = "Go in",
        text = "The wind has laid a gate bare that was on no map. The camels will not go near it. You might.",
        over = "Sand has run over the gate. The wind will lay it bare another day.",
    },
    [kNavWeeklyAward] = {
        type = 4, picture = "gift", title = "This Week's Gifts", deed = "Unload",
        text = "The caravan has come in, and it brings what the week has earned you.",
        over = "The caravan has nothing for you yet. Each visit to this week's wonder earns you a gift.",
    },
}
local weathers = { [10] = "clear skies, +10%", [20] = "a tail wind, +20%", [-10] = "a sandstorm, -10%", [0] = "calm" }

local feature = screen:getUserObject():get()
local place = places[feature]
local page

local function goHome() Page.goTo(kNavHome) end

local function showVisits(left)
    page:node("visit"):setVisible(left > 0)
    page:write("text", left > 0 and place.text or place.over)
end

local function visit()
    Page.ask(screen, "Weekly", "visit", { type = place.type }, function(data, rewards)
        if not data then return end
        showVisits(data.left)
        Page.post("show drops", Integer:create(rewards))
    end)
end

-- Another day may bring another weather, and another visit.
local function update()
    page:write("weather", "Weather: " .. weathers[weeklies:getWeatherEffect(place.type)])
    Page.ask(screen, "Weekly", "get", { type = place.type }, function(data) showVisits(data and data.left or 0) end)
end

page = Page.open(screen, "weekly", {
    onBack = goHome, onVisit = visit, onGifts = function() Page.goTo(kNavWeeklyAward) end,
})
page:write("title", place.title)
page:write("text", place.text)
page:write("deed", place.deed)
page:node("picture"):setSpriteFrame(Sprite:create("SN_ui/home/" .. place.picture .. ".png"):getSpriteFrame())
page:node("gifts"):setVisible(feature ~= kNavWeeklyAward)
update()
Page.observe(screen, center, "weekly update", update)
Page.observe(screen, center, "weekly onback", goHome)

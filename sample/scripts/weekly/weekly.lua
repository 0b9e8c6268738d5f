-- The features that are open for a while. The screen's user object is the id of the one that is shown.
local Page = require "scripts.page"

local screen = this
local weeklies = DataManager:sharedDataManager():getWeeklyModel()
local center = NotificationCenter:sharedNotificationCenter()

-- By the feature's id; the type is the one in data/weekly.
local places = {
    [kNavChess] = {
        type = 1, picture = "icon_weekly45", title = "Chess under the Pines",
        text = "Old Pine sits at his board and looks up from time to time. So far nobody has made him look twice.",
    },
    [kNavMirage] = {
        type = 2, picture = "icon_weekly46", title = "The Mirage",
        text = "A city of glass stands over the dunes. Those who have walked its streets came back thirsty and wiser.",
    },
    [kNavLoulan] = {
        type = 3, picture = "icon_weekly51", title = "The Walls of Loulan",
        text = "The wind has laid a gate bare that was on no map. The camels will not go near it.",
    },
    [kNavWeeklyAward] = {
        type = 4, picture = "gift", title = "This Week's Gifts",
        text = "The caravan brings what the week has earned. It has not been unloaded yet.",
    },
}
local weathers = { [10] = "clear skies, +10%", [20] = "a tail wind, +20%", [-10] = "a sandstorm, -10%", [0] = "calm" }

local feature = screen:getUserObject():get()
local place = places[feature]

local function goHome() Page.goTo(kNavHome) end

local page = Page.open(screen, "weekly", { onBack = goHome, onGifts = function() Page.goTo(kNavWeeklyAward) end })

local function showWeather() page:write("weather", "Weather: " .. weathers[weeklies:getWeatherEffect(place.type)]) end

page:write("title", place.title)
page:write("text", place.text)
page:node("picture"):setSpriteFrame(Sprite:create("SN_ui/home/" .. place.picture .. ".png"):getSpriteFrame())
page:node("gifts"):setVisible(feature ~= kNavWeeklyAward)
showWeather()
Page.observe(screen, center, "weekly update", showWeather)
Page.observe(screen, center, "weekly onback", goHome)

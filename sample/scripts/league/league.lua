-- The league of the players' bands, with its standings on a page of their own.
local Page = require "scripts.page"

local screen = this
local user = DataManager:sharedDataManager():getUserModel():getUserInfo()
local enduranceToMarch = 20

local function showStandings()
    local standings = Page.read("league_standings", { onClose = function() screen:closeInfoView() end })
    screen:showInfoView(standings.root, true)
end

local function march()
    if user:getEndurance() < enduranceToMarch then return screen:showEnduranceNotEnough() end
    Page.ask(screen, "League", "march", {}, function(data, rewards)
        if data then Page.post("show drops", Integer:create(rewards)) end
    end)
end

local page = Page.open(screen, "league", {
    onBack = function() Page.goTo(kNavHome) end, onStandings = showStandings, onMarch = march,
})

local function showEndurance() page:write("endurance", user:getEndurance()) end

showEndurance()
Page.observe(screen, user, "update useinfo", showEndurance)

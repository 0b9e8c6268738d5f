-- `refuse "wrongPassword"` ends a request with that error code; nothing that it has changed is saved. The codes
-- have their texts in the error tips of sample/.
local codes = {
    unknownAction = "8000",
    unknownAccount = "8001",
    wrongPassword = "8002",
    nameTaken = "8003",
    badName = "8004",
    badPassword = "8005",
    passwordsDiffer = "8006",
    badRequest = "8010",
    tooFewCoins = "8011",
    tooFewPoints = "8012",
    tooFewItems = "8013",
    tooLittlePower = "8014",
    alreadyTaken = "8030",
    notEarnedYet = "8031",
    unknownGiftCode = "8032",
    levelTooHigh = "8040",
    levelTooLow = "8041",
    noPotential = "8042",
    noTimesLeft = "8020",
    sweptTooLately = "8021",
    encounterGone = "8022",
    tooLittleEndurance = "2210",
    tooFewSouls = "1306",
    notLoggedIn = "9000",
    maintenance = "9005",
}

return function(reason) error({ code = assert(codes[reason], reason) }) end

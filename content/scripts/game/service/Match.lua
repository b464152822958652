-- The modes, and what the player has chosen to play.
MatchService = {}

local LAST_CAMP, ELIMINATION, QUARRY_BRAWL, CLOSING_RING, TRAINING, FIRST_STEPS = 10001, 10003, 10004, 10005, 20001, 20002

MatchService.FIRST_STEPS = FIRST_STEPS

function MatchService.all() return Lists.keys(ExcelData.Match) end
function MatchService.canPlay(mode) return ExcelData.Match[mode] ~= nil end
function MatchService.lacksMap(mode) return Supplies.lacks(MatchService.map(mode)) end
function MatchService.hasBots(mode) return ExcelData.Match[mode].MaxNumber > 1 end
function MatchService.map(mode) return ExcelData.Match[mode].Map[1] end
function MatchService.picture(mode) return ExcelData.Match[mode].ModeIcon end
function MatchService.levels() return Lists.keys(ExcelData.AILevel) end

function MatchService.about(mode)
    return ({
        [LAST_CAMP] = tr "One island, one camp left at the end.",
        [ELIMINATION] = tr "First to three rounds, with one life each.",
        [QUARRY_BRAWL] = tr "Thirty kills win. No hard feelings.",
        [CLOSING_RING] = tr "Two camps, one ring that closes.",
        [TRAINING] = tr "Guns, targets and all the time in the world.",
        [FIRST_STEPS] = tr "Learn to run, shoot and use your skills.",
    })[mode]
end

-- The name of a level of bots, and what they are like.
function MatchService.level(level)
    return table.unpack(({
        [0] = { tr "Calm", tr "They look around a lot and miss often." },
        { tr "Easy", tr "They hit now and then. Good for a first round." },
        { tr "Even", tr "They aim well and take cover when hurt." },
        { tr "Hard", tr "They see you early and seldom miss." },
        { tr "Fierce", tr "They forgive nothing." },
    })[level])
end

-- How many play beside the player, and how many against him.
function MatchService.sides(mode)
    local row = ExcelData.Match[mode]
    local hasMates = Backend.profile().mates or Link.state == "on"
    return hasMates and row.MaxCount - 1 or 0, row.MaxNumber - row.MaxCount
end

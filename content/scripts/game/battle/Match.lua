-- The rules of the battle that is being played, in words.
local Match = {}

function Match.row() return ExcelData.Match[BattleData.Instance.ModeID] end
function Match.map() return ExcelData.Map[BattleData.Instance.SceneID] end
function Match.isTeaching() return Match.row().ModeType == GameEnum.BattleModeType.TeachMode end
-- Where nothing counts.
function Match.isTraining() return Match.isTeaching() or Match.row().ModeType == GameEnum.BattleModeType.TrainingMode end
function Match.isRoyale() return Match.row().ModeType == GameEnum.BattleModeType.BattleRoyale end
-- A ring closes in each round.
function Match.hasRing()
    return Match.row().ModeType == GameEnum.BattleModeType.SpecialTraining
        and #Lists.keys(ExcelData.SpecialTraining, function(row) return row.SceneID == BattleData.Instance.SceneID end) > 0
end

function Match.countsKills() return Match.row().VictoryType == VictoryType.KillNumber end

-- Whoever is taken out comes back while the round runs.
function Match.revives() return Match.isTraining() or Match.row().ResurrectionTime > 0 end

function Match.goal()
    if Match.isRoyale() then return tr "The last camp on its feet wins" end
    if Match.countsKills() then return tr("The first team with {0} kills wins", Match.row().VictoryPar) end
    if Match.hasRing() then return tr "Take out every rival, and stay in the ring" end
    return tr "Take out every rival. Nobody comes back."
end

-- Whoever has won most of the rounds wins the battle at once.
local function needs() return (Match.row().RoundCount + 1) // 2 end

local function wins(camp)
    local record = BattleData.Instance:GetCamp(camp)
    return record and record.WinRoundTimes or 0
end

-- Whether the battle ends with this round, whoever wins it.
function Match.decides(round)
    return round >= Match.row().RoundCount or wins(1) + 1 >= needs() and wins(2) + 1 >= needs()
end

-- Whether the battle is over, now that a camp has won this round; 0 is a draw.
function Match.isOver(round, winner)
    local rounds = Match.row().RoundCount
    return rounds <= 1 or winner ~= 0 and (round >= rounds or wins(winner) >= needs())
end

-- Whether the battle that is shown has been decided; its end may still be celebrated.
function Match.isDecided()
    local now = HudValues.Read()
    return now.Royale.Over or now.Round.Over and Match.isOver(now.Round.Number, BattleData.Instance.VictoryCampId)
end

function Match.standing(round)
    if Match.countsKills() then return tr("First to {0}", Match.row().VictoryPar) end
    if Match.decides(round) then return tr "Deciding round" end
    return tr("Round {0} of {1}", round, Match.row().RoundCount)
end

return Match

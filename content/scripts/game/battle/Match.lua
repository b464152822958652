-- The rules of the battle that is being played, in words.
local Match = {}

function Match.row() return ExcelData.Match[BattleData.Instance.ModeID] end
function Match.map() return ExcelData.Map[BattleData.Instance.SceneID] end
function Match.isTraining() return Match.row().ModeType == GameEnum.BattleModeType.TrainingMode end
function Match.countsKills() return Match.row().VictoryType == VictoryType.KillNumber end

-- Whoever is taken out comes back while the round runs.
function Match.revives() return Match.isTraining() or Match.row().ResurrectionTime > 0 end

function Match.goal()
    if Match.countsKills() then return tr("The first team with {0} kills wins", Match.row().VictoryPar) end
    return tr "Take out every rival. Nobody comes back."
end

function Match.standing(round)
    if Match.countsKills() then return tr("First to {0}", Match.row().VictoryPar) end
    if round == Match.row().RoundCount then return tr "Deciding round" end
    return tr("Round {0} of {1}", round, Match.row().RoundCount)
end

return Match

-- What is heard around the battles, and how loud the player wants things. Widgets and battles sound by themselves.
Sound = {}

local FULL = 100
-- After a battle the camp waits with its music: the tune of the result may come first.
local UNTIL_RESULT, RESULT_SECONDS = 2, 7

local changes = 0

-- Squared, so that the middle of a slider sounds like half.
local function volume(setting)
    local share = setting.get() / FULL
    return share * share
end

function Sound.applyVolumes()
    local all = volume(SettingService.allSound)
    SoundManager.SetVolumeParameter(SoundType.music, all * volume(SettingService.music))
    SoundManager.SetVolumeParameter(SoundType.amb, all * volume(SettingService.surroundings))
    SoundManager.SetVolumeParameter(SoundType.sfx, all * volume(SettingService.effects))
    SoundManager.SetVolumeParameter(SoundType.voc, all * volume(SettingService.effects))
end

local function play(bank, event) SoundManager.Play(bank, event, nil) end

function Sound.click() play(SoundConst.Bank_UI, "Play_Click") end
function Sound.back() play(SoundConst.Bank_UI, "Play_Back") end
function Sound.refuse() play(SoundConst.Bank_UI, "Play_Error") end

local function stopMusic()
    changes = changes + 1
    play(SoundConst.Bank_Music, SoundConst.Event_StopMusic)
end

-- Unless other music is asked for meanwhile.
local function playCampMusicIn(seconds)
    local mine = changes
    ScriptTween.NoneTo(GameMain.Instance.Node, seconds):OnComplete(function()
        if mine == changes then play(SoundConst.Bank_Music, "Play_Music_Lobby") end
    end)
end

local function enterCamp(secondsToMusic)
    play(SoundConst.Bank_BGM_Wind, "Play_amb_Lobby")
    playCampMusicIn(secondsToMusic)
end

local function leaveCamp()
    stopMusic()
    play(SoundConst.Bank_BGM_Wind, "Stop_amb_Lobby")
end

function Sound.result(won)
    stopMusic()
    play(SoundConst.Bank_Music, won and "Play_Music_Victory" or "Play_Music_Defeat")
    playCampMusicIn(RESULT_SECONDS)
end

function Sound.start()
    Sound.applyVolumes()
    enterCamp(0)
    EventManager.add(SystemEvent.BATTLE_ON_LOADING_END, Sound, leaveCamp)
    EventManager.add(SystemEvent.BATTLE_ON_UNLOADING_END, Sound, function() enterCamp(UNTIL_RESULT) end)
end

namespace LastCamp.Game.World;

public sealed partial class ObjManager
{
    /// <summary>The characters in the battle, in the order they came.</summary>
    public List<Player> playerOnList => PlayerPool.getOnList();

    /// <summary>Makes a character of a model path. With <paramref name="obj"/>, that node of the scene is its body; the id -1 takes the next one.</summary>
    public Player CreatPlayer(string path, Node? obj, GameEnum.CtrlType ctrlType, int PvpId, bool initIK)
    {
        Player player = Take(path, PvpId, initIK);
        Finish(player, obj, ctrlType);
        return player;
    }

    /// <summary>Scripts may ask, but battles have no monsters.</summary>
    public Monster? CreatMonster(string path, Node? obj, GameEnum.ObjType objType, GameEnum.CtrlType ctrlType, int PvpId)
    {
        DebugLog.LogWarning("There are no monsters, so none is made of", path);
        return null;
    }

    /// <summary>Makes a character of the character table, with the skills that its player brings.</summary>
    public Player? CreatPlayerByCharId(int charId, Node? obj, GameEnum.CtrlType ctrlType, int PvpId, bool initIK,
        int extraActiveSkill = 0, int extraPassiveSkill = 0, int extraPassiveSkill1 = 0, int extraPassiveSkill2 = 0)
    {
        if (ExcelData.Character.Find(charId) is not { } row)
        {
            DebugLog.LogError("CreatPlayerByCharId charId no ExcelData.Character", charId);
            return null;
        }
        Player player = Take(row.ModelUrl, PvpId, initIK, charId);
        CharData data = player.charData;
        if (extraActiveSkill != 0)
            data.ActiveSkillId = extraActiveSkill;
        if (extraPassiveSkill != 0)
            data.PassiveSkillId = extraPassiveSkill;
        data.extraPassiveSkillId1 = extraPassiveSkill1;
        data.extraPassiveSkillId2 = extraPassiveSkill2;
        player.GetSkillPart().ResetSkills();
        data.initInputSetting();
        Finish(player, obj, ctrlType);
        return player;
    }

    /// <summary>Makes the data that a character had when it fell, for its next life.</summary>
    internal void PrepareData(int id)
    {
        if (!charDataDic.ContainsKey(id))
            charDataDic[id] = new Node("CharData", charDataNode).Add<CharData>();
    }

    Player Take(string path, int id, bool initIK, int charId = 0)
    {
        // Whoever comes back finds himself dressed. Another's clothes might just be changing.
        PlayerPool.Prefer(path, resting => ((Player)resting).nodeTrans.Order == id);
        Player player = PlayerPool.get<Player>(path);
        player.checkGameObj();
        player.InitIK = initIK;
        player.CharId = charId;
        if (id == -1)
            id = GameSceneManager.Instance!.getCharPvpId();
        player.nodeTrans.Order = id;
        PlayerDic[id] = player;
        if (charDataDic.TryGetValue(id, out CharData? known))
        {
            player.initPvpData(known);
        }
        else
        {
            player.initData();
            charDataDic[id] = player.charData;
        }
        player.charData.PvpId = id;
        return player;
    }

    static void Finish(Player player, Node? obj, GameEnum.CtrlType ctrlType)
    {
        if (obj is not null)
            player.initView(obj, false);
        if (ctrlType != GameEnum.CtrlType.Null)
            player.ctrlType = ctrlType;
        player.ReName();
        player.ShowGameObj();
        player.InitPlayerBattleInfo();
    }
}

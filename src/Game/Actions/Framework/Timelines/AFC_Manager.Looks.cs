namespace LastCamp.Game.Actions.Framework;

public static partial class AFC_Manager
{
    const int AllParts = 12;

    /// <summary>Commands for clips, bodies, effects and the special objects of skills.</summary>
    static AFC_Kind[] Looks() =>
    [
        new("PlayAni", "int aniLayer, string aniName, float startTime, float speed, float blendTime, int loop, bool dontRePlaySameAni", PlayAni, undo: PlayAniBack) { Lasts = true },
        new("PlayAniOnAniEnd", "int aniLayer, string aniName, float startTime, float speed, float blendTime, int loop, bool dontRePlaySameAni, float totalTime", () => new AFC_PlayAniOnAniEnd_Cmd()),
        new("AvatarDissolve", "int avatarPartType, float dissolveEdgeWdith, vector RGBColor, int alpha, float multiply, bool CancelDissolve", () => new AFC_AvatarDissolve_Cmd()),
        new("ShowHideAvatarPart", "int avatarPartType, bool isShow", c => ShowParts(c, c.Bool("isShow")), undo: c => ShowParts(c, !c.Bool("isShow"))),
        new("CharIK", "bool isOpenIk, bool isLeftHandIk", () => new AFC_CharIK_Cmd()),
        new("Effect", "int effectId, bool useAFC_Pos, int linkPosType", () => new AFC_Effect_Cmd()),
        new("SpecialObj", "int specialObjId, bool useAFC_Pos, int linkPosType", () => new AFC_SpecialObj_Cmd()),
    ];

    static void PlayAni(AFC_Base_Cmd c)
    {
        int layer = c.Int("aniLayer");
        string clip = c.Text("aniName");
        float start = c.Float("startTime");
        float speed = c.Float("speed");
        float blend = c.Float("blendTime");
        float total = speed == 0 ? c.afcData.length : c.afcData.length / speed;
        if (layer > GameEnum.ActionLayer.AddLayer)
        {
            (c.Obj as Character)?.AniPlay(clip, start, total, speed, blend, layer);
            return;
        }
        if (c.Obj?.getAniPartByLayer(layer) is not { } part)
            return;
        // An animator takes its speed from a parameter, so that the part's clock would count it twice.
        bool animated = part.isAnimator();
        if (animated)
            c.Obj.setAniSpeed(speed, layer);
        part.Play(clip, start, total, animated ? 1 : speed, blend, c.Int("loop"), c.Bool("dontRePlaySameAni"), false);
    }

    static void PlayAniBack(AFC_Base_Cmd c)
    {
        int layer = c.Int("aniLayer");
        if (layer <= GameEnum.ActionLayer.AddLayer && c.Obj?.getAniPartByLayer(layer) is { } part && part.isAnimator())
            c.Obj.setAniSpeed(1, layer);
    }

    /// <summary>The parts of an outfit that a command means: one, or all.</summary>
    internal static (int First, int Last) PartsOf(AFC_Base_Cmd c) => c.Int("avatarPartType") is var part && part == AllParts ? (1, AllParts - 1) : (part, part);

    static void ShowParts(AFC_Base_Cmd c, bool show)
    {
        if (c.Player is not { } player)
            return;
        (int first, int last) = PartsOf(c);
        for (int i = first; i <= last; i++)
        {
            if (show)
                player.ShowHideAvatarPart(i);
            else
                player.HideAvatarPart(i);
        }
        player.doUpdateOutline();
    }
}

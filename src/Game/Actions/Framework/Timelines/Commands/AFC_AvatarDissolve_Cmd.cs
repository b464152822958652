/*
 * Collects the renderers of the chosen body parts when its frame comes, then raises the progress
 * with each update and passes it to the player's BodyDissolve. With CancelDissolve set it shows
 * progress 0 once and the updates do nothing. Switching the action out also shows progress 0,
 * which brings the source materials back.
 */
namespace LastCamp.Game.Actions.Framework;

/// <summary>Dissolves a part of the player's body over its time, or brings one back at once.</summary>
sealed class AFC_AvatarDissolve_Cmd : AFC_Base_Cmd
{
    readonly List<SkinnedRenderer> renderers = [];
    Color edge;
    float progress;
    float rate;

    public override void onInit()
    {
        V3 color = Vector("RGBColor");
        // Scales channels of 0 to 255 and brightens them by a power of two: with multiply 1, a
        // channel of 255 becomes 2.
        float shine = SimMath.Pow(2, Float("multiply")) / 255;
        edge = new Color((byte)color.X * shine, (byte)color.Y * shine, (byte)color.Z * shine, (byte)Int("alpha") / 255f);
        // Without a length the rate is infinite, and the cap in Update makes the first step end at
        // 1.
        rate = afcData.length > 0 ? 1 / afcData.length : float.PositiveInfinity;
    }

    public override void execute()
    {
        progress = 0;
        renderers.Clear();
        if (GameSettings.IsServerPort || Player?.avatar is not { } avatar)
            return;
        (int first, int last) = AFC_Manager.PartsOf(this);
        for (int i = first; i <= last; i++)
        {
            foreach (SkinnedRenderer renderer in avatar.GetRendererByAvatarPartId(i) ?? [])
            {
                // Parts can share a renderer; it is listed once.
                if (renderer && !renderers.Contains(renderer))
                    renderers.Add(renderer);
            }
        }
        if (Bool("CancelDissolve"))
            Show();
    }

    public override void Update(int curFrame)
    {
        if (Bool("CancelDissolve"))
            return;
        progress = MathF.Min(progress + rate * GameSettings.Instance.fixDeltaTime, 1);
        Show();
    }

    public override void onSwitchCmd()
    {
        progress = 0;
        Show();
    }

    public override void onReset()
    {
        renderers.Clear();
        progress = 0;
    }

    void Show()
    {
        if (renderers.Count > 0)
            Player?.GetSkillPart().GetDissolve()?.Show(renderers, edge, Float("dissolveEdgeWdith") / 10, progress);
    }
}

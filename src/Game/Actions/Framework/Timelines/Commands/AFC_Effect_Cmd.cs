/*
 * Creates the effect by its id, places it, shows it and hands it to Keep, so that the base class
 * can recycle it when the event asks for an undo. Place either sets a position once or, for bones,
 * mounts and nodes, goes through Link, which adds a pooled linker to a LinkJudgePart. On a server
 * port nothing is created.
 */
namespace LastCamp.Game.Actions.Framework;

/// <summary>Shows an effect on whoever acts, on one of its bones or weapon mounts, on the ground or at the chosen point.</summary>
sealed class AFC_Effect_Cmd : AFC_Making_Cmd<EffectBase>
{
    const int OnGround = 10;

    public override void execute()
    {
        if (GameSettings.IsServerPort || Obj is not { } who)
            return;
        EffectBase effect = ObjManager.Instance.CreatEffectById(Int("effectId"), null, GameEnum.EffectType.Effect, false);
        Place(who, effect);
        // The player the camera follows and characters in menus have the view set up without the
        // check that others go through.
        if (who is Player player && (player.isCamTarget() || player.charData.m_IsUIchar))
            effect.initView("");
        else
            effect.checkInView();
        effect.ShowEffect();
        Keep(effect);
    }

    void Place(ObjBase who, EffectBase effect)
    {
        int type = Int("linkPosType");
        LinkJudgePart? links = (who as ILinkJudgePart)?.GetLinkJudgePart();
        // The chosen point goes before linkPosType, whatever number that holds.
        if (Bool("useAFC_Pos"))
        {
            CommandPlaces.PutAtChosenPoint(effect.nodeTrans, who);
            effect.nodeTrans.LocalScale = V3.One;
        }
        else if (links is null || type == CommandPlaces.Here)
        {
            CommandPlaces.PutAt(effect.nodeTrans, who);
        }
        else if (type == OnGround)
        {
            CommandPlaces.PutAt(effect.nodeTrans, who);
            CommandPlaces.DropToGround(effect.nodeTrans);
        }
        else if (CommandPlaces.BoneOf(type) is { } bone)
        {
            Link(links, who, effect, bone, null);
        }
        else if (type is CommandPlaces.OwnNode or CommandPlaces.FocusTargetsPart || CommandPlaces.IsMount(type))
        {
            Player? player = who as Player;
            // The linker then belongs to the focus target; without one it stays with whoever acts.
            if (type == CommandPlaces.FocusTargetsPart && player?.FocusTarget is { } target)
                links = target.GetLinkJudgePart();
            // MountOf gives null for the types 1 and 6, so those link with neither bone nor mount.
            Link(links, who, effect, null, player is null ? null : CommandPlaces.MountOf(player, type));
        }
    }

    static void Link(LinkJudgePart part, ObjBase who, EffectBase effect, HumanBone? bone, Node? mount)
    {
        part.addLinker(BattlePool.get<Linker_EfParent>(nameof(Linker_EfParent)).initData(who, effect, bone is null, bone ?? HumanBone.Chest, mount));
        effect.nodeTrans.SetLocal(default, Q.Identity);
        effect.nodeTrans.LocalScale = V3.One;
    }
}

namespace LastCamp.Game.Actions.Framework;

/// <summary>Brings a special object of a skill into the battle: a shield, a halo, a follower, a strike from above.</summary>
sealed class AFC_SpecialObj_Cmd : AFC_Making_Cmd<SpecialActionObj>
{
    const int FacingCamera = 10, OnGround = 11;

    public override void execute()
    {
        if (Obj is not { } who)
            return;
        int skill = action.skillActionId;
        int id = skill != 0 && ExcelData.Skill.Find(skill)?.SpecialObjId is { Length: > 0 } ids ? ids[0] : Int("specialObjId");
        if (ObjManager.Instance.CreateSpecialObjById(id, null, 0, true, false) is not { } made)
            return;
        if (made is SpSyncObj synced && who is Player owner)
            synced.setOwner(owner);
        Place(who, made);
        Keep(made);
    }

    void Place(ObjBase who, SpecialActionObj made)
    {
        int type = Int("linkPosType");
        LinkJudgePart? links = (who as ILinkJudgePart)?.GetLinkJudgePart();
        if (Bool("useAFC_Pos"))
        {
            CommandPlaces.PutAtChosenPoint(made.nodeTrans, who);
        }
        else if (links is null || type == CommandPlaces.Here)
        {
            CommandPlaces.PutAt(made.nodeTrans, who);
        }
        else if (type == FacingCamera)
        {
            if (who is Player player)
                links.addLinker(BattlePool.get<Linker_SpObjFaceToCamera>(nameof(Linker_SpObjFaceToCamera)).initData(player, made));
        }
        else if (type == OnGround)
        {
            CommandPlaces.PutAt(made.nodeTrans, who, raised: 0.3f);
            CommandPlaces.DropToGround(made.nodeTrans);
        }
        else if (CommandPlaces.BoneOf(type) is { } bone)
        {
            Link(links, who, made, bone);
        }
        else if (type is CommandPlaces.OwnNode or CommandPlaces.FocusTargetsPart)
        {
            if (type == CommandPlaces.FocusTargetsPart && (who as Player)?.FocusTarget is { } target)
                links = target.GetLinkJudgePart();
            Link(links, who, made, null);
        }
    }

    static void Link(LinkJudgePart part, ObjBase who, SpecialActionObj made, HumanBone? bone)
    {
        part.addLinker(BattlePool.get<Linker_SpObjParent>(nameof(Linker_SpObjParent)).initData(who, made, bone is null, bone ?? HumanBone.Chest));
        made.nodeTrans.SetLocal(default, Q.Identity);
    }
}

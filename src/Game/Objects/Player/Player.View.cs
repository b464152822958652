namespace LastCamp.Game.Objects;

public partial class Player
{
    const string FallbackSkeleton = "C1", Outline = "Outline";

    /// <summary>A hidden body goes on moving this near to the watched player, since its shots and steps are heard.</summary>
    const float AnimatedWithin = 40;

    readonly List<string> parts = [];
    readonly List<int> chosen = [];

    /// <summary>Capes, coat tails and the like of the present outfit.</summary>
    readonly List<SpringBoneEntity> springBoneCaches = [];

    string? bodyName;

    /// <summary>A player gets its own body back: it is put together out of what this player wears.</summary>
    protected override string BodyName => bodyName ??= $"{poolname}/{trans.Id}";

    public override void SetCharacterCtrlHeight(float height, bool isJump)
    {
        base.SetCharacterCtrlHeight(height, isJump);
        if (cameraCtrl)
            cameraCtrl.targetFocusHeight = height;
    }

    /// <summary>Moves the capsule by a way, for linkers that carry the player along.</summary>
    public MoveFlags OnCharacterControllerMove(V3 offset) => CC.Move(offset);

    /// <summary>The height of the eyes.</summary>
    public V3 GetEyebrowsPos() => trans.Position + new V3(0, CC.Height + charData.charBodyH_Sub - 0.1f, 0);

    public override void SetTransparent(float alpha)
    {
        base.SetTransparent(alpha);
        for (int pos = 1; weaponSystem && pos <= WeaponSystem.MeleePos; pos++)
            weaponSystem.getWeaponByPos(pos)?.SetTransparent(alpha);
    }

    /// <summary>Once the body is put together, its outline and effects follow it.</summary>
    public void doUpdateOutline()
    {
        if (!GameSettings.IsServerPort && avatar)
            avatar.DoAction(UpdateObjEffectRenderers);
    }

    /// <summary>The own player and the watched one get the detailed model.</summary>
    public bool IsOriginalModel() =>
        isUI_Show || (!Peer.Current.Headless && (isCamTarget() || charData.PvpId == GameSceneManager.Instance?.MypvpId) && GameQualitySettings.CameraTargetUseOriginal.RealValue);

    /// <summary>Dresses the player as its character is by default.</summary>
    public void initAvatarByCharId()
    {
        if (charData.charId != 0 && ExcelData.Character.TryGetValue(charData.charId, out ExcelData.CharacterItem? row))
            initAvatarById(row.AvatarID, null);
    }

    Action? partsChanged;

    /// <summary>Dresses the player in an avatar; chosen parts take the place of its own.</summary>
    public void initAvatarById(int avatarId, List<int>? partId)
    {
        charData.hideAvatarPartIDList.Clear();
        parts.Clear();
        chosen.Clear();
        string skeleton = FallbackSkeleton;
        if (ExcelData.Avatar.TryGetValue(avatarId, out ExcelData.AvatarItem? row))
        {
            skeleton = row.BoneName;
            charData.hideAvatarPartIDList.AddRange(row.HideIDList);
            for (int n = 0; n < partId?.Count; n++)
            {
                int id = partId[n];
                if (!ExcelData.Avatar.TryGetValue(id, out ExcelData.AvatarItem? part))
                    continue;
                foreach (int hidden in part.HideIDList)
                {
                    if (!charData.hideAvatarPartIDList.Contains(hidden))
                        charData.hideAvatarPartIDList.Add(hidden);
                }
                foreach (string path in part.PartPathList)
                    parts.Add(AvatarSystem.getAvatarUrlNamePath(part.BoneName, path));
                chosen.Add(id);
            }
            for (int i = 0; i < row.PartIDList.Length && i < row.PartPathList.Length; i++)
            {
                if (!chosen.Contains(row.PartIDList[i]))
                    parts.Add(AvatarSystem.getAvatarUrlNamePath(skeleton, row.PartPathList[i]));
            }
        }
        initAvatar(skeleton, parts);
        SetSpringBones(avatarId);
    }

    /// <summary>Notes the avatar that is worn. What hangs on it swings once its parts are there.</summary>
    public void SetSpringBones(int avatarId) => charData.avatarId = avatarId;

    public override bool isUI_Show
    {
        get => base.isUI_Show;
        set
        {
            if (base.isUI_Show == value)
                return;
            base.isUI_Show = value;
            viewNode?.StandInMenu(value);
        }
    }

    public void initAvatar(string aniUrl, List<string> modelpaths)
    {
        // In menus people change single parts, and are few.
        avatar?.combineMesh = !isUI_Show;
        if (avatar)
            avatar.Init(aniUrl, modelpaths, IsOriginalModel(), this, partsChanged ??= onAvatarPartChangeFin, charData.hideAvatarPartIDList);
        onBodyFin();
    }

    public virtual void onBodyFin()
    {
        initViewFin = true;
        onViewLoadFin();
    }

    /// <summary>All parts of the avatar are there.</summary>
    public virtual void onAvatarPartChangeFin()
    {
        cancelHitBlink();
        DropSpringBones();
        avatar.Hang(springBoneCaches);
        UpdateObjEffectRenderers();
        if (isUI_Show)
            SetUILayer(true);
        if (!isUI_Show && !isCamTarget())
        {
            avatar.HideClothBones();
            return;
        }
        foreach (Cloth cloth in avatar.GetCloths())
        {
            Rebind(cloth.Bones);
            Rebind(cloth.Bodies);
        }
        avatar.ShowClothBones();
    }

    /// <summary>What he carries comes and goes with his body.</summary>
    internal void ShowWeapons()
    {
        for (int pos = 1; weaponSystem && pos <= WeaponSystem.MeleePos; pos++)
            weaponSystem.getWeaponByPos(pos)?.ShowWithOwner();
    }

    void DropSpringBones()
    {
        foreach (SpringBoneEntity chain in springBoneCaches)
            chain.DoDestroy();
        springBoneCaches.Clear();
    }

    /// <summary>Cloth came with bones of its part; the skeleton's of the same names move.</summary>
    void Rebind(Node?[] bones)
    {
        for (int i = 0; i < bones.Length; i++)
        {
            if (bones[i] is { } bone && avatar.GetBones().TryGetValue(bone.Name, out Node? own))
                bones[i] = own;
        }
    }

    public override void initView(Node obj, bool initPos)
    {
        base.initView(obj, initPos);
        if (ViewGameObj is not { } body)
            return;
        body.Tag = TagHelper.Player;
        if (cameraCtrl)
            cameraCtrl.init(this);
        if (!isUI_Show && !GameSettings.IsServerPort)
        {
            float half = charData.BodyHeight / 2;
            viewNode!.AddDynamicCulling(new Box(trans.Position + new V3(0, half, 0), new V3(charData.Radius, half, charData.Radius)), UpdateMode.PerFrame, 0, OnRenderModeChanged);
        }
    }

    public override void onViewLoadFin()
    {
        base.onViewLoadFin();
        weaponSystem.initAni();
        if (ViewGameObj is not { } body)
            return;
        if (GameSettings.IsServerPort)
            return;
        // Only whoever looks at it meets this outline: the drawn body turns by itself, which must not change what others hit or see.
        Node outline = body.Child(Outline) ?? new Node(Outline, body) { Layer = (int)ELayer.ShownPlayer };
        BoxCollider reach = outline.Get<BoxCollider>() ?? outline.Add<BoxCollider>();
        reach.IsTrigger = true;
        float width = charData.Radius * 2 + 0.6f, height = charData.BodyHeight + 0.1f;
        (reach.Size, reach.Center) = (new V3(width, height, width), new V3(0, height / 2, 0));
        FootstepComponent = body.Get<FootstepComponent>() ?? body.Add<FootstepComponent>();
        FootstepComponent.Init(this);
    }

    public void OnRenderModeChanged(RenderMode mode) => CheckAvatarRootVisible();
    public override void OnOcclusionChanged(ObjEffectManager effectMgr) => CheckAvatarRootVisible(effectMgr);

    /// <summary>Hides the body while the camera can't see it; far away its animator rests too.</summary>
    public void CheckAvatarRootVisible(ObjEffectManager? effectMgr = null, DynamicCullingObject? cullingComponent = null)
    {
        if (GameSettings.IsServerPort || viewNode is not { } view || !avatar || (cullingComponent ?? view.CullingComponent) is not { } culling || culling == null)
            return;
        effectMgr ??= view.gameObj.Get<ObjEffectManager>();
        // Teammates are seen through walls.
        charData.culled = culling.Enabled && culling.CurrentRenderMode is not (RenderMode.RenderOnly or RenderMode.Normal) && (effectMgr == null || effectMgr.AllowOcclusionWhenDynamic);
        bool far = false;
        if (charData.culled)
        {
            avatar.HideAvatarRoot();
            far = CameraManager.Instance?.target is not { } watched || watched.getDic(trans.Position, 0, false, false) > AnimatedWithin;
        }
        else
        {
            avatar.ShowAvatarRoot();
        }
        if (animator)
            animator!.Enabled = !far;
    }

    /// <summary>Opponents of the watched player wear red, whoever they are.</summary>
    public override void RefreshOutline()
    {
        base.RefreshOutline();
        if (avatar && CameraManager.Instance is { } cameras)
            avatar.ShowTeam(!cameras.isTargetPlayerTeam(charData.camp));
    }

    public void HideViewRoot() => avatar.HideAvatarRoot();
    public void ShowViewRoot() => avatar.ShowAvatarRoot();

    /// <summary>The sounds of a character come from its left foot, as soon as it has feet.</summary>
    public override Node GetAudioGameObj() => FootstepComponent?.GetFootObj(FootstepComponent.FootSide.left) ?? base.GetAudioGameObj();

    public void HideAllAvatarPart() => avatar?.HideAllPart(charData.hideAvatarPartIDList);
    public void ShowALLHidePart() => avatar?.ShowAllHidePart(charData.hideAvatarPartIDList);

    /// <summary>Puts on one part in place of the present one.</summary>
    public void ChangePart(string partPath) => avatar?.ChangePart(partPath);

    /// <summary>Tells the scripts which opponents can be heard walking near by.</summary>
    public void CheckFootStep()
    {
        if (!isCamTarget() || ExcelData.BattleConfig.Find(25)?.Para is not [var distance, ..])
            return;
        foreach (Player other in Registry.GetCharOnList())
        {
            if (other.charData.camp != charData.camp && other.nodeTrans && SimMath.Distance(other.nodeTrans.Position, nodeTrans.Position) <= distance
                && other.charData.currentBaseAction is GameEnum.ActionLabel.Walk or GameEnum.ActionLabel.CrouchWalk or GameEnum.ActionLabel.Run
                    or GameEnum.ActionLabel.CrouchRun or GameEnum.ActionLabel.Dash or GameEnum.ActionLabel.WallRun)
                EventCenter.sendForLua(SystemEvent.ON_PLAY_FOOTSTEP, other);
        }
    }

    public void HideAvatarPart(int id)
    {
        if (!avatar)
            return;
        if (!charData.hideAvatarPartIDList.Contains(id))
            charData.hideAvatarPartIDList.Add(id);
        if (!GameSettings.IsServerPort)
            avatar.HidePartById(id);
    }

    public void ShowHideAvatarPart(int id)
    {
        if (!avatar)
            return;
        charData.hideAvatarPartIDList.Remove(id);
        if (!GameSettings.IsServerPort)
            avatar.ShowHidePartById(id);
    }
}

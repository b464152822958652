using System.Collections;

namespace LastCamp.Game.Render;

/// <summary>
/// Loads the look of every effect, weapon, item and outfit and the pictures of the HUD while the loading screen is up, and fills the pools with as many as a fight shows at
/// once. All is kept until the battle ends.
/// </summary>
public sealed class ViewStock : Component
{
    const int Few = 3, Several = 10, Many = 32, Most = 64;
    const int Tracer = 5, FirstFlight = 6000, LastFlight = 6005, Bullet = 6, Rope = 7, ThrowLine = 55, Fireball = 9004, SkyBolt = 9021, StoneHit = 3008;

    const string DeathScreen = "View/Death/Death", NoWeaponPicture = "UI/Sign/skull";

    GameAssetRequest? outfits, pictures, screen;

    protected override void OnDispose()
    {
        outfits?.Unload();
        pictures?.Unload();
        screen?.Unload();
    }

    /// <param name="tell">Hears how much of it is there, from 0 to 1.</param>
    public IEnumerator Fill(Action<float> tell)
    {
        if (Peer.Current.Headless || GameSettings.Instance.isServer)
            yield break;
        List<EffectBase> effects = [];
        List<ViewObj> views = [];
        foreach (ExcelData.EffectItem row in ExcelData.Effect.Values)
        {
            for (int i = 0; i < Wanted(row); i++)
            {
                if (Flies(row.Id))
                    views.Add(View(row.EffectUrlName));
                else
                    effects.Add(Effect(row.Id));
            }
        }
        foreach ((string model, int count) in Models())
        {
            for (int i = 0; i < count && model.Length > 0; i++)
                views.Add(View(model));
        }
        outfits = GameAssetManager.Instance?.LoadAsset<Template>([.. OutfitParts()]);
        pictures = GameAssetManager.Instance?.LoadAsset<Texture>([.. Pictures().Where(static p => p.Length > 0)], Decode);
        // A template is understood, and its pictures are decoded, at its first copy.
        screen = GameAssetManager.Instance?.LoadAsset<Template>(DeathScreen, static loaded => (loaded[0] as Template)?.Copy().DestroyNow());
        int all = GameAssetManager.Instance?.Awaited ?? 0;
        while (GameAssetManager.Instance is { Awaited: > 0 and var left })
        {
            tell(1 - (float)left / Math.Max(all, left));
            yield return null;
        }
        foreach (EffectBase effect in effects)
        {
            effect.recycleSelfImm();
            // A trail outlives its effect for a while; these would smoke at the map's origin for good.
            effect.onDelayRecycleToDo();
        }
        views.ForEach(static v => v.recycleSelfImm());
    }

    /// <summary>These are the bodies of objects that move by the rules, not effects of their own.</summary>
    static bool Flies(int id) => id is Bullet or Fireball or SkyBolt or Tracer or (>= FirstFlight and <= LastFlight);

    static int Wanted(ExcelData.EffectItem row) =>
        row.Id is Bullet or StoneHit ? Most
        : row.Id is >= FirstFlight and <= LastFlight || row.EffectUrlName.StartsWith("Effect/Hit/", StringComparison.Ordinal) ? Many
        : row.EffectUrlName.StartsWith("Effect/Gun/", StringComparison.Ordinal) || row.EffectUrlName.StartsWith("Effect/Armor/Hit", StringComparison.Ordinal) ? Several
        : Few;

    static IEnumerable<(string Model, int Count)> Models() =>
    [
        .. ExcelData.GunWp.Values.Select(static r => (r.ModelUrl, Several)),
        .. ExcelData.MeleeWp.Values.Select(static r => (r.ModelUrl, Several)),
        .. ExcelData.MeleeWp.Values.Select(static r => (r.SubModelUrl, Few)),
        .. ExcelData.Grenade.Values.Select(static r => (r.ModelUrl, Few)),
        .. ExcelData.SpecialObj.Values.Select(static r => (r.ModelUrl, Few)),
        .. ExcelData.SlotProperties.Values.Select(static r => (r.ModelUrl, 1)),
        .. ExcelData.BattleItem.Values.Select(static r => (r.ModelUrl, 1)),
        .. ExcelData.BattleBuilding.Values.Select(static r => (r.ModelUrl, 1)),
    ];

    static IEnumerable<string> Pictures() =>
    [
        NoWeaponPicture,
        .. ExcelData.Character.Values.Select(static r => r.HeadIcon),
        .. ExcelData.GunWp.Values.Select(static r => r.WhiteSilhouette),
        .. ExcelData.MeleeWp.Values.Select(static r => r.WhiteSilhouette),
        .. ExcelData.Skill.Values.Select(static r => r.ShowIcon),
    ];

    static void Decode(Asset?[] loaded)
    {
        foreach (Asset? asset in loaded)
        {
            if (asset is Texture { File.Length: > 0 } picture)
                picture.Open();
        }
    }

    static IEnumerable<string> OutfitParts() =>
        from outfit in ExcelData.Avatar.Values
        from part in outfit.PartPathList
        from ending in (string[])["", AvatarSystem.ORIGINAL_SUFFIX]
        select $"NAvatar/{outfit.BoneName}/Model/{outfit.BoneName}_{part}{ending}";

    static EffectBase Effect(int id)
    {
        EffectBase effect = ObjManager.Instance.CreatEffectById(id, null, id is Rope or ThrowLine ? GameEnum.EffectType.LineEffect : GameEnum.EffectType.Effect, false);
        effect.HideEffect();
        effect.initView("");
        return effect;
    }

    static ViewObj View(string model)
    {
        ViewObj view = ObjManager.Instance.ViewObjPool.get<ViewObj>(model);
        view.HideGameObj();
        view.initView("");
        return view;
    }
}

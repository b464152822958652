namespace LastCamp.Game.World;

public sealed partial class ObjManager
{
    const int ViewChecks = 10;
    const float WeaponSeconds = 2.5f, ItemSeconds = 4, ObjectSeconds = 1.3f;
    const int FewEffects = 30;

    /// <summary>Made since the last picture, too far away for a look; their makers have placed them since.</summary>
    readonly List<ObjBase> justMade = [];

    readonly List<EffectBase> justShown = [];

    int viewK, weaponK, itemK, objK, buildK, effectK;

    /// <summary>Loads and drops a few view bodies by their distance from the camera; every list comes round in a few seconds.</summary>
    public void checkAllInView()
    {
        float rate = GameSettings.Instance.FrameRate;
        CheckNewcomers();
        List<ViewObj> views = ViewObjPool.getOnList();
        int left = ViewChecks;
        if (viewK >= views.Count)
            viewK = 0;
        for (; left > 0 && viewK < views.Count; left--)
        {
            // A dropped view leaves the list, and the next one takes its place.
            ViewObj view = views[viewK];
            view.checkedOutOfCamera();
            if (viewK < views.Count && views[viewK] == view)
                viewK++;
        }
        Check(WeaponPool.getOnList(), ref weaponK, WeaponSeconds * rate);
        Check(ItemPool.getOnList(), ref itemK, rate * ItemSeconds);
        Check(ObjPool.getOnList(), ref objK, rate * ObjectSeconds);
        Check(BuildingPool.getOnList(), ref buildK, rate * ObjectSeconds);
        CheckEffects(rate * ObjectSeconds);
    }

    void CheckNewcomers()
    {
        foreach (ObjBase made in justMade)
        {
            if (!made.isRecycleState)
                made.checkInView();
        }
        foreach (EffectBase shown in justShown)
        {
            if (!shown.isDead)
                shown.checkInView();
        }
        justMade.Clear();
        justShown.Clear();
    }

    static void Check<T>(List<T> objects, ref int at, float frames) where T : ObjBase
    {
        int budget = Share(objects.Count, frames);
        if (at >= objects.Count)
            at = 0;
        for (; budget > 0 && at < objects.Count; budget--)
            objects[at++].checkInView();
    }

    void CheckEffects(float frames)
    {
        List<EffectBase> effects = EffectPool.getOnList();
        int budget = effects.Count <= FewEffects ? effects.Count : Share(effects.Count, frames);
        if (effectK >= effects.Count || effects.Count <= FewEffects)
            effectK = 0;
        for (; budget > 0 && effectK < effects.Count; budget--)
            effects[effectK++].checkInView();
    }

    static int Share(int count, float frames) => (int)MathF.Ceiling(count / frames);
}

namespace LastCamp.Game.Combat;

// Who or what does a line of sight reach first? The shooter's camp and hidden bodies are looked through.
public static partial class DamageHelper
{
    /// <summary>The target that the last query stopped on, if that was no character.</summary>
    public static IProjectileDamageable? Damageable => Own.Damageable;

    /// <summary>The character whose outline the last look through the crosshair passed.</summary>
    public static Player? TempAutoFirePlayer => Own.AutoFirePlayer;

    static HitQueries Own => Peer.Current.Get<HitQueries>();

    /// <summary>Who is under the crosshair? Only hurt boxes count, but whoever's outline is passed is remembered.</summary>
    public static Player? RayGetCharacter_HitPoint_New(V3 firePos, V3 dir, float maxDic, Player? IgonreTarget, int IgonreCamp)
    {
        Own.AutoFirePlayer = null;
        return FirstCharacter(firePos, dir, maxDic, IgonreTarget, IgonreCamp, outlinesStop: false);
    }

    /// <summary>The character that a ray meets first, by its hurt boxes or its outline.</summary>
    public static Player? RayGetCharacter_HitPoint(V3 firePos, V3 dir, float maxDic, Player? IgonreTarget, int IgonreCamp) =>
        FirstCharacter(firePos, dir, maxDic, IgonreTarget, IgonreCamp, outlinesStop: true);

    static Player? FirstCharacter(V3 from, V3 dir, float range, Player? ignored, int ignoredCamp, bool outlinesStop)
    {
        HitQueries own = Own;
        own.Damageable = null;
        bool byEye = !outlinesStop && !Peer.Current.Headless;
        int mask = LayerHelper.GetUIHitLayerMask();
        int count = PhysicsHelper.RaycastInto(from, dir, own.Hits, range, byEye ? LayerHelper.WithShownBodies(mask) : mask);
        for (int i = 0; i < count; i++)
        {
            Node body = own.Hits[i].Collider.Node;
            var layer = (ELayer)body.Layer;
            bool shown = layer == ELayer.ShownDamageable;
            if (shown)
                layer = ELayer.Damageable;
            else if (layer == ELayer.ShownPlayer)
                layer = ELayer.Player;
            if (layer is not (ELayer.Player or ELayer.Damageable))
                return null;
            if (ObjManager.Instance.GetCharacterByBody(body) is not { } found)
            {
                if (layer == ELayer.Damageable && body.Tag == TagHelper.DamageTarget)
                    own.Damageable = body.Get<IProjectileDamageable>();
                return null;
            }
            if (Ignores(found, ignored, ignoredCamp) || found.charData.isHideBody
                || (byEye && !shown && layer == ELayer.Damageable && found.HasShownHurtBoxes))
                continue;
            if (IsGone(found))
                return null;
            // The outline of whoever lies is as high as ever, but hides nobody.
            if (outlinesStop && layer == ELayer.Player && found.charData.serverDead == GameEnum.CharDeadState.NearDead)
                continue;
            if (layer == ELayer.Damageable || outlinesStop)
                return found;
            own.AutoFirePlayer = found;
        }
        return null;
    }

    /// <summary>Is this enemy the first thing that a shot along the ray would meet?</summary>
    public static bool RayCheckFocusTarget_HitPoint(Character enemy, V3 firePos, V3 dir, float maxDic, Player? IgonreTarget, int IgonreCamp)
    {
        HitQueries own = Own;
        own.Damageable = null;
        if (PhysicsHelper.RaycastInto(firePos, dir, own.Hits, maxDic, LayerHelper.GetHitLayerMask()) == 0)
            return false;
        Node body = own.Hits[0].Collider.Node;
        return body.Layer == (int)ELayer.Damageable && ObjManager.Instance.GetCharacterByBody(body) == enemy;
    }

    /// <summary>The first character or surface along the ray that counts.</summary>
    public static bool GetHitPoint(V3 position, V3 direction, float maxDistance, Player? IgnoreTarget, int IgnoreCamp, int layerMask, out Hit hit)
    {
        Hit[] hits = Own.Hits;
        return FirstPoint(hits, 0, PhysicsHelper.RaycastInto(position, direction, hits, maxDistance, layerMask), IgnoreTarget, IgnoreCamp, out hit);
    }

    /// <summary>The same for a ball; what it touches at its start does not count.</summary>
    public static bool GetSpherePoint(V3 position, float radius, V3 direction, float maxDistance, Player? IgnoreTarget, int IgnoreCamp, int layerMask, out Hit hit)
    {
        Hit[] hits = Own.Hits;
        int count = PhysicsHelper.SphereCastInto(position, radius, direction, hits, maxDistance, layerMask), first = 0;
        while (first < count && hits[first].Distance == 0)
            first++;
        return FirstPoint(hits, first, count, IgnoreTarget, IgnoreCamp, out hit);
    }

    static bool FirstPoint(Hit[] hits, int first, int count, Player? ignored, int ignoredCamp, out Hit hit)
    {
        hit = default;
        for (int i = first; i < count; i++)
        {
            Node body = hits[i].Collider.Node;
            var layer = (ELayer)body.Layer;
            if (layer is not (ELayer.Player or ELayer.Damageable))
            {
                hit = hits[i];
                return true;
            }
            if (ObjManager.Instance.GetCharacterByBody(body) is not { } found)
            {
                if (layer == ELayer.Damageable && body.Tag == TagHelper.DamageTarget)
                    hit = hits[i];
                return false;
            }
            if (Ignores(found, ignored, ignoredCamp))
                continue;
            if (IsGone(found))
                return false;
            hit = hits[i];
            return true;
        }
        return false;
    }

    static bool Ignores(Player found, Player? ignored, int ignoredCamp) =>
        found == ignored || (ignoredCamp != -1 && found.charData.camp == ignoredCamp);

    static bool IsGone(Player found) => !found.charData.beGod && found.GetCurStateID() == GameEnum.CharState.Char_Dead;
}

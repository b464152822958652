namespace LastCamp.Game.Core;

/// <summary>The layer masks that the game's queries use, and helpers that move nodes between layers.</summary>
[AutoRegistLua]
public static class LayerHelper
{
    // The scenery that stops people and bullets alike.
    const int Scenery = 1 << (int)ELayer.Bound | 1 << (int)ELayer.FarClipCulling | 1 << (int)ELayer.Stones
        | 1 << (int)ELayer.Plants | 1 << (int)ELayer.SmallObject;

    const int Ground = Scenery | 1 << (int)ELayer.Terrain;
    const int Water = 1 << (int)ELayer.Water;
    const int Ladder = 1 << (int)ELayer.Ladder;
    const int WallRun = 1 << (int)ELayer.WallRun;
    const int IgnoreShot = 1 << (int)ELayer.IgnoreShot;
    const int Player = 1 << (int)ELayer.Player;
    const int CanShot = 1 << (int)ELayer.IgnorePlayCanShot;
    const int Damageable = 1 << (int)ELayer.Damageable;
    const int Shield = 1 << (int)ELayer.Shield;
    const int Item = 1 << (int)ELayer.Item;
    const int IgnoreRaycast = 1 << (int)ELayer.IgonreRaycast;

    /// <summary>Scripts may replace these three.</summary>
    public static int LadderLayerMask { get => Own.Ladder; set => Own.Ladder = value; }
    public static int WallRunLayerMask { get => Own.WallRun; set => Own.WallRun = value; }
    public static int WaterLayerMask { get => Own.Water; set => Own.Water = value; }

    static LayerMasks Own => Peer.Current.Get<LayerMasks>();

    public static int GetNavMeshLayerMask() => Ground | IgnoreRaycast | Water | WallRun | IgnoreShot;
    public static int GetHitLayerMask() => Ground | Water | CanShot | Damageable | Shield;
    public static int GetHitDamageableLayerMask() => Damageable;

    /// <summary>The same mask for whoever looks at the screen: he hits bodies where he sees them.</summary>
    public static int WithShownBodies(int layerMask) => layerMask
        | ((layerMask & Damageable) != 0 ? 1 << (int)ELayer.ShownDamageable : 0) | ((layerMask & Player) != 0 ? 1 << (int)ELayer.ShownPlayer : 0);

    /// <summary>Whatever an aim can rest on; without bodies also without the doors that they open.</summary>
    public static int GetAimLayerMask(bool withBodies = true) => Ground | Water | (withBodies ? CanShot | Damageable : 0);
    public static int GetUIHitLayerMask() => Ground | Water | Player | CanShot | Damageable;
    public static int GetSignLayerMask() => Ground | Player | Item;
    public static int GetIKCameraLayerMask() => Ground | Water;
    public static int GetGrapplingLayerMask(bool isMelee) => Ground | Ladder | WallRun | IgnoreShot | (isMelee ? Player : 0);
    public static int GetGrapplingColliderLayerMask() => Ground | IgnoreRaycast | Ladder | WallRun | IgnoreShot;
    public static int GetGroundLayerMask() => Ground | WallRun | IgnoreShot;
    public static int GetItemGroundLayerMask() => Ground | Water | WallRun | IgnoreShot;
    public static int GetParachutingLayerMask() => Ground | Water | WallRun | IgnoreShot;
    public static int GetWallRunLayerMask() => Ground | Ladder | WallRun;

    /// <summary>Scenery that is seen: a map's borders are not.</summary>
    public static int GetCameraLayerMask() => Ground | WallRun;

    public static int GetCameraGunLayerMask() => Ground | IgnoreShot;
    public static int GetGrenadeLayerMask() => Ground | Ladder | IgnoreShot | Damageable;
    public static int GetGrenadeBarrierLayerMask() => Ground | CanShot;

    public static int GetEverythingMask() => -1;
    public static int GetNothingMask() => 0;

    public static int GetLayerMask(params ReadOnlySpan<ELayer> layers)
    {
        int mask = 0;
        foreach (ELayer layer in layers)
            mask |= 1 << ((int)layer & 31);
        return mask;
    }

    /// <summary>The layers of a mask, lowest first.</summary>
    public static ELayer[] GetLayers(int layerMask)
    {
        var layers = new ELayer[System.Numerics.BitOperations.PopCount((uint)layerMask)];
        for (int bit = 0, at = 0; bit < 32; bit++)
        {
            if ((layerMask & 1 << bit) != 0)
                layers[at++] = (ELayer)bit;
        }
        return layers;
    }

    public static bool CompareLayer(Node target, int layerMask) => (layerMask & 1 << (target.Layer & 31)) != 0;
    public static bool CompareLayer(Node target, ELayer layer) => target.Layer == (int)layer;

    /// <summary>Puts a node and all below it on a layer.</summary>
    public static void SetObjLayer(Node? go, ELayer layer, bool includeInactive) =>
        ForAll(go, (int)layer, includeInactive, static _ => true);

    /// <summary>The same, but only for nodes that are drawn.</summary>
    public static void SetObjRenderLayer(Node? go, ELayer layer, bool includeInactive) =>
        ForAll(go, (int)layer, includeInactive, static n => n.Get<Renderer>() is not null);

    public static void ChangeObjLayerToUI(Node? go) => SetObjRenderLayer(go, ELayer.UI, includeInactive: false);

    /// <summary>Like <see cref="SetObjLayer"/>, but what can be hit stays what it is.</summary>
    public static void SetObjLayerWithOutDamageable(Node? go, ELayer layer, bool includeInactive) =>
        ForAll(go, (int)layer, includeInactive, static n => (ELayer)n.Layer is not (ELayer.Damageable or ELayer.ShownDamageable or ELayer.ShownPlayer));

    static void ForAll(Node? go, int layer, bool includeInactive, Predicate<Node> which)
    {
        if (!go || !(includeInactive || go.ActiveInTree))
            return;
        if (which(go))
            go.Layer = layer;
        foreach (Node child in go.Children)
            ForAll(child, layer, includeInactive, which);
    }
}

using static LastCamp.Game.Render.CameraEffectManager;

namespace LastCamp.Game.Render;

/// <summary>The colours of one view: normal, poisoned outside the safe zone, grey in death.</summary>
[AutoRegistLua]
public sealed class CameraColorAdjuments
{
    const int PoisonedScreen = 54;

    public GameEnum.CameraColorAdjustmentsType type;
    public float duration = 1;

    static ColorAdjumentsParameters Normal => new(0, 0, Color.White, 0, 0);
    static ColorAdjumentsParameters Poisoning => new(0.46f, 29, ColorHelper.GetHDRColor(116, 32, 191, 255, 0.902f), 5, -27);
    static ColorAdjumentsParameters Death => new(-1.59f, 20, ColorHelper.GetHDRColor(191, 191, 191, 255, 0.8169f), 95, -91);

    public void ApplyToCamera(Camera camera, bool gradual) => ApplyCameraColorAdjustmentsType(camera, type, gradual, duration);

    public void SetAdjustmentsType(GameEnum.CameraColorAdjustmentsType wanted, Camera camera, bool gradual)
    {
        if (type == wanted)
            return;
        type = wanted;
        ApplyToCamera(camera, gradual);
    }

    public static void ApplyCameraColorAdjustmentsType(Camera? camera, GameEnum.CameraColorAdjustmentsType type, bool gradual, float duration)
    {
        if (camera == null)
            return;
        PoisonCircle? circle = PoisonCircleManager.Instance?.FirstCircle;
        PoisonedView view = Peer.Current.Get<PoisonedView>();
        bool poisoned = type == GameEnum.CameraColorAdjustmentsType.Poisoning;
        circle?.SetPoisonCircleModelState(type == GameEnum.CameraColorAdjustmentsType.Normal ? 0 : 1);
        if (poisoned)
            view.Show();
        else
            view.Hide();

        ColorAdjumentsParameters preset = poisoned ? Poisoning : type == GameEnum.CameraColorAdjustmentsType.Death ? Death : Normal;
        bool back = preset == Normal;
        for (int i = 0; i < 32; i++)
        {
            if ((camera.VolumeMask >> i & 1) == 0)
                continue;
            var layer = (ELayer)i;
            if (gradual)
            {
                PlayColorAdjuments(layer, duration, preset, back ? SwitchOff(layer) : null);
                continue;
            }
            // A change that still runs ends at its own colours.
            StopColorAdjuments(layer, false);
            SetColorAdjustments(layer, preset);
            SetColorAdjustmentsActive(layer, !back);
        }
    }

    static Action SwitchOff(ELayer layer) => () => SetColorAdjustmentsActive(layer, false);

    /// <summary>The effect over the screen while somebody watched stands in the poison.</summary>
    sealed class PoisonedView
    {
        EffectBase? shown;

        internal void Show()
        {
            if (shown is { isDead: false } || CameraManager.Instance is not { layerUIContent: not null } cameras)
                return;
            shown = ObjManager.Instance.CreatEffectById(PoisonedScreen, null, GameEnum.EffectType.Effect, true);
            cameras.Cover(shown);
        }

        internal void Hide()
        {
            if (shown is { isDead: false })
                shown.recycleSelfImm();
            shown = null;
        }
    }
}

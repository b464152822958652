namespace LastCamp.Game.Actions.Framework;

/// <summary>Eases the main camera's field of view to another one.</summary>
public sealed class LinKer_CamFovInTime : Linker
{
    const float FramesASecond = 30;

    Camera? camera;
    float targetFOV;
    float defaultFOV;
    int due;
    float totalT;
    float curT;

    public LinKer_CamFovInTime initData(int frames, Camera camera, float targetFOV)
    {
        this.camera = camera;
        this.targetFOV = targetFOV;
        defaultFOV = camera.Fov;
        due = ObjManager.CurrRenderFrameId + frames;
        totalT = frames / FramesASecond;
        curT = 0;
        return this;
    }

    public void onDead() => camera = null;

    public override bool doLink()
    {
        if (camera is not { } shown || ObjManager.CurrRenderFrameId >= due)
            return true;
        if (MathF.Abs(shown.Fov - targetFOV) > 0.01f)
            return false;
        shown.Fov = targetFOV;
        return true;
    }

    public override void Show(float seconds)
    {
        curT += seconds;
        camera?.Fov = SimMath.Lerp(defaultFOV, targetFOV, curT / totalT);
    }

    protected override void Unlink() => camera = null;
}

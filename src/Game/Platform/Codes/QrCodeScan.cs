/*
 * Runs the camera and looks for a QR code in its picture at intervals. Activation starts the
 * routine StartScan, which settles the permission, makes the camera once and sets isStartScan;
 * from then on Tick counts the time and calls ScanQrCode. Deactivation goes through StopScan but
 * keeps the camera for the next activation, and disposal destroys its texture.
 */
using System.Collections;

namespace LastCamp.Game.Platform;

/// <summary>Shows what the camera sees in the picture of its own node, and tells the scripts each QR code in it.</summary>
public sealed class QrCodeScan : UIComponent
{
    const string CameraPermission = "android.permission.CAMERA";
    const float AfterAnswer = 2;

    PictureCamera? camTexture;
    RawImage? img;
    Routine? co;
    float t;
    bool isStartScan;

    /// <summary>The size of the camera's picture.</summary>
    public int width = 500, height = 500;

    /// <summary>Seconds between two looks.</summary>
    public float interval = 1;

    public void StopScan()
    {
        isStartScan = false;
        camTexture?.Stop();
        // The routine may still be waiting for the permission; if it ran on, it would set
        // isStartScan again after the stop.
        StopRoutine(co);
        co = null;
        DebugLog.Log("The code reader ends");
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        co = StartRoutine(StartScan());
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        StopScan();
    }

    protected override void OnDispose()
    {
        base.OnDispose();
        camTexture?.Picture.Destroy();
    }

    protected override void Tick()
    {
        if (!isStartScan)
            return;
        // Tests before it adds: with interval 1 and frames of 0.25 s, t reaches 1.25 in the fifth
        // frame and the sixth one scans.
        if (t > interval)
        {
            t = 0;
            ScanQrCode();
        }
        t += Time.Delta;
    }

    IEnumerator StartScan()
    {
        IShell shell = DesktopShell.Current;
        if (!shell.HasPermission(CameraPermission))
        {
            shell.RequestPermission(CameraPermission);
            yield return new Wait(AfterAnswer);
        }
        if (!shell.HasPermission(CameraPermission))
        {
            DebugLog.LogError("The camera may not be used");
            yield break;
        }
        img ??= Node.Get<RawImage>();
        // The size is read here alone, so a later change of width or height does not reach the
        // camera.
        camTexture ??= new PictureCamera(width, height);
        img?.Picture = camTexture.Picture;
        camTexture.Play();
        isStartScan = true;
        DebugLog.Log("The code reader begins; cameras:", PictureCamera.Count);
    }

    void ScanQrCode()
    {
        if (camTexture is null)
            return;
        if (!camTexture.IsPlaying)
        {
            camTexture.Play();
            DebugLog.Log("The camera was not running");
            return;
        }
        camTexture.Look();
        // Reads even when Look found no newer file, so a code that stays in view is sent again at
        // each scan.
        string? text = QrCodes.Read(camTexture.Picture);
        DebugLog.Log(text is null ? "No code in view" : "Code:", text);
        if (text is not null)
            EventCenter.sendForLua(SystemEvent.ON_QRCODE_SCAN_SUCCESS, text);
    }
}

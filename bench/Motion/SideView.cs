using LastCamp.Game.Controls;

namespace LastCamp.Bench;

/// <summary>Draws the watched fighter from the side, while the game goes on believing that its camera stands behind.</summary>
sealed class SideView
{
    const float Distance = 3, Height = 1.2f, Pitch = 5;

    Spot? behind;
    V3 aside;

    internal SideView(Drawing drawing)
    {
        drawing.FrameBegins += StepAside;
        drawing.FrameEnds += StepBack;
    }

    /// <summary>Degrees to the right of where the fighter's camera looks; 0 for the game's own view.</summary>
    internal float Angle { get; set; }

    void StepAside()
    {
        if (Angle == 0 || CameraManager.Instance is not { target: { ViewGameObj: { } body } fighter, mainCameraTrans: { } eye })
            return;
        behind = new Spot(eye.LocalPosition, eye.LocalRotation);
        eye.Rotation = SimMath.Euler(Pitch, fighter.cameraCtrl.angleH + Angle + 180, 0);
        eye.Position = body.Position + V3.UnitY * Height - eye.Forward * Distance;
        aside = eye.LocalPosition;
    }

    void StepBack()
    {
        if (behind is not { } place)
            return;
        Node eye = CameraManager.Instance!.mainCameraTrans!;
        // The game moves it for a picture, too, and has put it back by now.
        eye.SetLocal(eye.LocalPosition == aside ? place.At : eye.LocalPosition, place.Turn);
        behind = null;
    }
}

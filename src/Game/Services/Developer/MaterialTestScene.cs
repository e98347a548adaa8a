/*
 * Shows the world at a few fixed zooms and lets two keys step through them in a circle. OnEnabled
 * arranges for the old zoom to return and applies the current step; OnKeys moves to a neighbouring
 * one. Both go through Activate, which keeps index, camera and caption in agreement.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Services.Developer;

/// <summary>Shows the island from fixed distances, to compare colours and light. F1 and F2 switch the camera.</summary>
sealed class MaterialTestScene : View<bool>, IKeyReader
{
    static readonly float[] Zooms = [12, 24, 48, 96];

    readonly Label caption = new()
    {
        Style = TextStyles.On(Palette.Blue, 45), AlignX = Align.Center, AlignY = Align.End, Margin = 45,
    };
    int currentActiveCam;

    public MaterialTestScene()
    {
        BlocksPointer = true;
        Children = [caption];
    }

    public override DarkenBackgroundType? Darkening => DarkenBackgroundType.None;

    public bool OnKeys(InputState input)
    {
        var step = input.WasPressed(Key.F1) ? -1 : input.WasPressed(Key.F2) ? 1 : 0;
        // Adding the length first keeps the remainder from going negative: F1 at index 0 gives (0
        // - 1 + 4) % 4 = 3, and F2 at index 3 gives 0.
        if (step != 0) Activate((currentActiveCam + step + Zooms.Length) % Zooms.Length);
        return step != 0;
    }

    protected override void OnEnabled()
    {
        var camera = Get<IGameCamera>();
        // Has to be read before Activate changes it. The position is read when the action runs, so
        // only the zoom is put back.
        var zoomBefore = camera.Zoom;
        UntilOff(new DisposeAction(() => camera.Place(camera.Position, zoomBefore)));
        Activate(currentActiveCam);
    }

    void Activate(int index)
    {
        currentActiveCam = index;
        var camera = Get<IGameCamera>();
        camera.Place(camera.Position, Zooms[index]);
        caption.Text = $"F1   {index + 1} / {Zooms.Length}   F2";
    }
}

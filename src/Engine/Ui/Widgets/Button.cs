using System.Numerics;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Pointer;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>Runs its action when pressed, and is deaf until the action ends, whatever happens in it.</summary>
public class Button : UiNode, IHoverable, IPressable, IClickable
{
    const float Hovered = 1.05f, Pressed = .94f, Normal = 1;

    bool isRunning;

    public Button() => BlocksPointer = true;

    /// <summary>Green pays, orange is the main thing, blue leads somewhere.</summary>
    public Gradient Colors
    {
        get;
        set
        {
            field = value;
            Repaint();
        }
    } = Palette.Blue;

    public Action Action { init => ActionAsync = () => { value(); return Task.CompletedTask; }; }

    public Func<Task> ActionAsync { get; set; } = () => Task.CompletedTask;

    /// <summary>Heard when it is pressed; empty for silence.</summary>
    public string Sound { get; set; } = "click";

    /// <summary>Whether its owner allows pressing it; being busy is another matter.</summary>
    public bool IsOn
    {
        get;
        set
        {
            field = value;
            Tint = value ? Tint.None : Tint.Grey;
        }
    } = true;

    public void OnPointerEnter() => Swell(IsOn ? Hovered : Normal);

    public void OnPointerExit() => Swell(Normal);

    public void OnPress(PointerEvent pointer) => Swell(Pressed);

    public void OnRelease(PointerEvent pointer) => Swell(Normal);

    public void OnClick(PointerEvent pointer) => Guard.InBackground(PressAsync);

    public async Task PressAsync()
    {
        if (isRunning || !IsOn) return;
        isRunning = true;
        Stage.Tools.Find<IAudioService>()?.Play(Sound);
        try
        {
            await ActionAsync();
        }
        finally
        {
            isRunning = false;
        }
    }

    protected override Picture? Look(int width, int height) => new Plate(width, height, Plates.Button(Colors, 36));

    void Swell(float size) => Scale = new Vector3(size, size, 1);
}

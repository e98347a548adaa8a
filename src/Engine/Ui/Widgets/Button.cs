using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>Does something when pressed, and says so in words or with an icon.</summary>
public class Button : PressArea
{
    readonly Caption caption = new() { IconSize = 51 };
    double askedUntil;

    public Button()
    {
        (Height, Padding, Colors) = (78, new(30, 6, 30, 12), Palette.Blue);
        Children = [caption];
    }

    public string Icon { get => caption.Icon; set => caption.Icon = value; }

    public Label Label { get => caption.Label; set => caption.Label = value; }

    /// <summary>Green pays, orange is the main thing, blue leads somewhere, red ends or destroys.</summary>
    public Gradient Colors
    {
        get;
        set
        {
            field = value;
            TextStyle = TextStyles.On(value, 34);
            Repaint();
        }
    }

    /// <summary>Rounds its corners.</summary>
    public float Radius { get; init; } = Plates.Round;

    public SecondPress? SecondPress { get; init; }

    protected override Task RunAsync()
    {
        var isSecond = Stage.Loop.Now < askedUntil;
        askedUntil = 0;
        return isSecond || SecondPress is not { } second || !second.IsWanted() ? base.RunAsync() : AskAsync(second);
    }

    protected override void OnDisabled() => askedUntil = 0;

    protected override Picture? Look(int width, int height) =>
        new Plate(width, height, Plates.Button(Colors, Radius, State));

    async Task AskAsync(SecondPress second)
    {
        second.Ask(this);
        await Stage.Loop.Delay(second.Pause, UntilDisabled);
        askedUntil = Stage.Loop.Now + second.Patience;
    }
}

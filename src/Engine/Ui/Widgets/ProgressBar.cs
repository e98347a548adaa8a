using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>Shows how much of something is done.</summary>
public class ProgressBar : UiNode
{
    static readonly Property<ProgressBar, float> Filling =
        new(bar => bar.shown, (bar, share) => bar.shown = share, Blend.Number);

    float share, shown;
    Tween? fill;
    Plate? filling;

    public ProgressBar()
    {
        Height = 36;
        AlignY = Layout.Align.Center;
        TextStyle = TextStyles.On(Palette.Orange, 24);
    }

    public Gradient Colors { get; init; } = Palette.Orange;

    /// <summary>Seconds that the fill takes to reach a new value.</summary>
    public float Seconds { get; init; } = .4f;

    public Ease Ease { get; init; } = Ease.OutQuad;

    /// <summary>From 0 to 1. The filling runs there.</summary>
    public float Share
    {
        get => share;
        set => _ = FillAsync(value);
    }

    /// <summary>Where the filling is right now.</summary>
    public float ShownShare => shown;

    /// <summary>Cancelled if another change of the share takes over, or the bar is switched off.</summary>
    public Task FillAsync(float to)
    {
        if (!IsEnabled || Seconds <= 0)
        {
            SetValueWithoutAnimation(to);
            return Task.CompletedTask;
        }
        share = Math.Clamp(to, 0, 1);
        fill?.Kill();
        fill = Tween.Change(this, Filling, share, Seconds, Ease);
        return fill.Ended;
    }

    public void SetValueWithoutAnimation(float to)
    {
        fill?.Kill();
        shown = share = Math.Clamp(to, 0, 1);
    }

    /// <summary>
    /// Shows where an amount stands between two others. Bars that share the way between them get the same amount.
    /// </summary>
    public void Show(long amount, long from, long to) => Share =
        amount >= to ? 1 : amount <= from ? 0 : (float)(((double)amount - from) / ((double)to - from));

    protected override Picture? Look(int width, int height) => new Plate(width, height, Plates.Groove);

    protected override void DrawSelf(UiCanvas canvas, Tint tint, float unit)
    {
        base.DrawSelf(canvas, tint, unit);
        if (shown == 0) return;
        var (width, height) = (Pixels(MathF.Max(Size.Y, Size.X * shown)), Pixels(Size.Y));
        if (filling?.Width != width || filling.Height != height || filling.Unit != unit)
            filling = new(width, height, Plates.Filling(Colors)) { Unit = unit };
        DrawPicture(canvas, filling, default, tint);

        int Pixels(float length) => (int)MathF.Round(length * unit);
    }
}

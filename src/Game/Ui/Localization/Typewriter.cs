using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Text;

namespace Kestrel.Tidewood.Game.Ui.Localization;

/// <summary>
/// Writes a text letter by letter, as somebody says it. The room for all of it is there from the beginning.
/// </summary>
public sealed class Typewriter : Localizer, IUpdated
{
    float written = float.PositiveInfinity;
    TaskCompletionSource done = new();

    public float LettersPerSecond { get; init; } = 45;
    public float SpeedMultiplier { get; set; } = 1;

    public bool IsWriting => written < Text.Text.Length;

    /// <summary>Ends when all of it is there; at once if there is nothing to say.</summary>
    public Task WriteAsync(LocalizerParams text)
    {
        Finish();
        Shows = text;
        written = 0;
        done = new();
        return done.Task;
    }

    /// <summary>For players who read faster.</summary>
    public void Finish()
    {
        written = float.PositiveInfinity;
        done.TrySetResult();
    }

    public void Update(float delta)
    {
        if (IsWriting) written += delta * LettersPerSecond * SpeedMultiplier;
        else Finish();
    }

    protected override void OnDisabled() => Finish();

    protected override void DrawSelf(UiCanvas canvas, Tint tint, float unit)
    {
        if (!IsWriting)
        {
            base.DrawSelf(canvas, tint, unit);
            return;
        }
        var picture = canvas.Find(new TextPicture(Layout, unit));
        var place = Matrix3x2.CreateScale(1 / unit) * Matrix3x2.CreateTranslation(TextCorner) * ToWindow;
        foreach (var part in Layout.FirstLetters((int)written)) canvas.Draw(picture, place, tint, part * unit);
    }
}

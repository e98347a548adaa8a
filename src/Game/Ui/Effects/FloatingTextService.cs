using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Pooling;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Ui.Effects;

/// <summary>Says something short at a place of the window: why a press did nothing, or what it brought.</summary>
public interface IFloatingTextService
{
    /// <summary>Ends when the text has faded.</summary>
    Task ShowTextAsync(Vector2 windowPoint, LocalizerParams text);

    Task ShowTextAsync(UiNode at, LocalizerParams text) =>
        ShowTextAsync(new Vector2(at.WindowBounds.Center.X, at.WindowBounds.Y), text);

    void ShowText(Vector2 windowPoint, LocalizerParams text) =>
        Guard.InBackground(() => ShowTextAsync(windowPoint, text));

    void ShowText(UiNode at, LocalizerParams text) => Guard.InBackground(() => ShowTextAsync(at, text));

    /// <summary>Texts keep off these words, until the result is disposed.</summary>
    IDisposable KeepOff(UiNode words);
}

sealed class FloatingTextService : GameService, IFloatingTextService
{
    readonly Dictionary<(Vector2, LocalizerParams), FloatingText> showing = [];
    readonly List<UiNode> wordsToRead = [];
    Pool<FloatingText> pool = null!;

    UiNode Layer => Get<UiRoot>()[UiStackingCategory.InGameNotification];

    public async Task ShowTextAsync(Vector2 windowPoint, LocalizerParams text)
    {
        Get<TooltipService>().MakeWay();
        // A repeated press shows the text anew instead of stacking a second one on it.
        var key = (windowPoint, text);
        if (showing.TryGetValue(key, out var before)) before.Cut();
        var label = showing[key] = pool.Take(Layer);
        try
        {
            await label.PlayAsync(windowPoint, text, wordsToRead.Where(words => words.IsInSight));
        }
        finally
        {
            if (showing.GetValueOrDefault(key) == label) showing.Remove(key);
            pool.Return(label);
        }
    }

    public IDisposable KeepOff(UiNode words)
    {
        wordsToRead.Add(words);
        return new DisposeAction(() => wordsToRead.Remove(words));
    }

    protected override void Initialize()
    {
        pool = new(Layer, () => new());
        // It would lie on a dialog that has nothing to do with it.
        Events.AddListener<UiStackCategoryIsUseEvent>(layer =>
        {
            if (layer.Category != UiStackingCategory.Dialog) return;
            foreach (var label in showing.Values.ToList()) label.Cut();
        });
        // Whoever presses something else has moved on.
        var input = Get<IInputService>();
        input.InputStarted.Add(UiInput.AnyPress, _ =>
        {
            foreach (var label in showing.Values)
                if (label.ShownAt <= input.SeenAt) label.Leave();
        });
    }
}

using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Pooling;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Ui.Effects;

/// <summary>Says something short at a place of the window: why a press did nothing, or what it brought.</summary>
public interface IFloatingTextService
{
    /// <summary>Beside the control that is there, if any. Ends when the text has faded.</summary>
    Task ShowTextAsync(Vector2 windowPoint, LocalizerParams text);

    Task ShowTextAsync(UiNode at, LocalizerParams text);

    void ShowText(Vector2 windowPoint, LocalizerParams text) =>
        Guard.InBackground(() => ShowTextAsync(windowPoint, text));

    void ShowText(UiNode at, LocalizerParams text) => Guard.InBackground(() => ShowTextAsync(at, text));
}

sealed class FloatingTextService : GameService, IFloatingTextService
{
    readonly Dictionary<LocalizerParams, FloatingText> showing = [];
    Pool<FloatingText> pool = null!;

    UiNode Messages => Get<UiRoot>()[UiStackingCategory.InGameNotification];

    /// <summary>Dialogs about the connection have something to say, too.</summary>
    UiNode Front => Get<UiRoot>()[UiStackingCategory.Connection];

    public Task ShowTextAsync(Vector2 windowPoint, LocalizerParams text) =>
        Get<UiRoot>().Pick(windowPoint)?.FindAbove<Pressable>() is { } pressed
            ? ShowTextAsync(pressed, text)
            : ShowTextAsync(new Rect(windowPoint, Vector2.Zero), text);

    public Task ShowTextAsync(UiNode at, LocalizerParams text) => ShowTextAsync(at.WindowBounds, text);

    async Task ShowTextAsync(Rect inWindow, LocalizerParams text)
    {
        Get<TooltipService>().MakeWay();
        // A repeated text takes the old one's place, and so does one that would lie on another.
        foreach (var (said, before) in showing.ToList())
            if (said == text || before.About == inWindow) before.Cut();
        var label = showing[text] = pool.Take(Front);
        try
        {
            await label.PlayAsync(inWindow, text, FindWordsAndSigns());
        }
        finally
        {
            if (showing.GetValueOrDefault(text) == label) showing.Remove(text);
            pool.Return(label);
        }
    }

    protected override void Initialize()
    {
        pool = new(Messages, () => new());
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

    /// <summary>What the player can read or press, but no other messages.</summary>
    List<Rect> FindWordsAndSigns()
    {
        List<Rect> found = [];
        var views = Get<IUiStackingService>();
        foreach (var layer in Get<UiRoot>().Children)
            if (layer != Messages) AddFrom(layer, Get<UiRoot>().WindowBounds);
        return found;

        void AddFrom(SceneObject thing, Rect sight)
        {
            if (thing is not UiNode { IsEnabled: true, Opacity: > 0 } node
                || node is FloatingText or View { IsCovered: true }) return;
            if (node.Clips) sight = sight.Within(node.WindowBounds);
            Rect? words = node switch
            {
                Label label => Rect.Around(new(label.TextCorner, label.Layout.Size), label.ToWindow),
                Pressable button when button.All<Label>().All(label => label.Text.Text == "") => button.WindowBounds,
                _ => null,
            };
            if (words?.Within(sight) is { IsEmpty: false } seen && !views.IsDimmed(node)) found.Add(seen);
            foreach (var child in node.Children) AddFrom(child, sight);
        }
    }
}

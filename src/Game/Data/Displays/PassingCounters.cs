/*
 * Keeps a counter per item at the side of the screen while gains of it are outstanding. Call
 * counts a gain and returns a handle; disposing of it starts LetGoAsync, which takes the gain off
 * again after a delay and removes the counter with the last one.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Effects;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>They slide in at the side when a gain is on its way, and out again when all of it has been seen.</summary>
sealed class PassingCounters : GameService, IPassingCounters
{
    const float SecondsSeen = 1.2f;

    static readonly Vector3 Outside = new(330, 0, 0);

    readonly Dictionary<ItemId, (AmountCounter Counter, int Gains)> counters = [];
    readonly Column side = new() { Align = Align.Start, AlignX = Align.End, Margin = new(0, 135, 30, 0), Spacing = 24 };

    public IDisposable Call(ItemId item)
    {
        // For a new item the tuple is left at its default, so Gains starts at 0.
        if (!counters.TryGetValue(item, out var called))
        {
            called.Counter = side.Add(new AmountCounter(item));
            Tween.Move(called.Counter, Vector3.Zero, .35f, Ease.OutBack, from: Outside);
        }
        counters[item] = called with { Gains = called.Gains + 1 };
        return new Finally(() => Guard.InBackground(() => LetGoAsync(item)));
    }

    public bool IsCalled(ItemId item) => counters.ContainsKey(item);

    protected override void Initialize() => Get<UiRoot>()[UiStackingCategory.Pellets].Add(side);

    async Task LetGoAsync(ItemId item)
    {
        await Loop.Delay(SecondsSeen);
        // Read after the delay, as other gains may have come or gone meanwhile.
        var (counter, gains) = counters[item];
        counters[item] = (counter, gains - 1);
        if (gains > 1) return;
        // Removed before it slides out, so that a call during the slide makes a new counter
        // instead of joining one about to be destroyed.
        counters.Remove(item);
        await Tween.Move(counter, Outside, .25f, Ease.InQuad);
        counter.Destroy();
    }
}

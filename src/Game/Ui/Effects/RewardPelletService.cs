using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Effects;

/// <summary>Lets what the player has gained fly to the counters that show it.</summary>
public interface IRewardPelletService
{
    /// <summary>
    /// Until disposed, <paramref name="counter"/> receives what <paramref name="wants"/> says. The newest is asked
    /// first.
    /// </summary>
    IDisposable AddTarget(UiNode counter, Func<ItemId, bool> wants);

    /// <summary>The gains are the player's already; each counter shows its own once it has landed.</summary>
    void Fly(Vector2 fromWindowPoint, IEnumerable<ItemAmount> gains, Func<ItemAmount, IDisposable> holdBack);
}

/// <summary>Counters for what the island's corners have none for.</summary>
public interface IPassingCounters
{
    /// <summary>Shows one that rewards can fly to, until the results of all calls are disposed.</summary>
    IDisposable Call(ItemId item);

    bool IsCalled(ItemId item);
}

sealed class RewardPelletService : GameService, IRewardPelletService
{
    const int MostPellets = 5;

    /// <summary>Seconds between two pellets, and layout units that they leap.</summary>
    const float Between = .06f, Leap = 110;

    static readonly ParticleEffect
        Trail = new() { Rate = 45, Life = new(.25f, .5f), Size = new(10, 24), Growth = .2f, Speed = 20, Spread = 1 },
        Landing = new()
        {
            Life = new(.3f, .55f), Size = new(14, 32), Growth = .2f, Speed = new(120, 320), Drag = 3, Spread = 1,
        };

    readonly List<(UiNode Counter, Func<ItemId, bool> Wants)> targets = [];
    readonly Random random = new(1);
    Sparkles trail = null!, landing = null!;

    public IDisposable AddTarget(UiNode counter, Func<ItemId, bool> wants)
    {
        var target = (counter, wants);
        targets.Insert(0, target);
        return new Finally(() => targets.Remove(target));
    }

    public void Fly(Vector2 fromWindowPoint, IEnumerable<ItemAmount> gains, Func<ItemAmount, IDisposable> holdBack)
    {
        var delay = 0f;
        foreach (var gain in gains.OrderBy(gain => Design.Items[gain.Item].PelletDropOrderPriority))
        {
            if (gain.Amount <= 0) continue;
            var (start, pellets) = (delay, (int)Math.Min(MostPellets, gain.Amount));
            delay += pellets * Between;
            Guard.InBackground(() => FlyAsync(gain, pellets, start, fromWindowPoint, holdBack));
        }
    }

    protected override void Initialize()
    {
        var layer = Get<UiRoot>()[UiStackingCategory.Pellets];
        trail = layer.Add(new Sparkles(Trail, random));
        landing = layer.Add(new Sparkles(Landing, random));
    }

    UiNode? TargetOf(ItemId item) => targets.Find(target => target.Counter.IsEnabled && target.Wants(item)).Counter;

    /// <summary>Each pellet brings its share, and the first one tells how much there is in all.</summary>
    async Task FlyAsync(ItemAmount gain, int pellets, float start, Vector2 from, Func<ItemAmount, IDisposable> holdBack)
    {
        using var called = CallCounter(gain.Item);
        if (TargetOf(gain.Item) is not { } counter) return;
        var icon = Design.IconOf(Design.Items[gain.Item]);
        var flights = new Task[pellets];
        for (var i = pellets - 1; i >= 0; i--)
        {
            var text = i == 0 ? LocalizerParams.CreateText("effects.gain", gain.Amount) : null;
            var share = gain.Amount * (i + 1) / pellets - gain.Amount * i / pellets;
            var held = holdBack(gain with { Amount = share });
            flights[i] = FlyAsync(new(icon, text, trail), from, counter, start + i * Between, held);
        }
        await Task.WhenAll(flights);
    }

    IDisposable? CallCounter(ItemId item)
    {
        var passing = Stage.Tools.Find<IPassingCounters>();
        return TargetOf(item) is null || passing?.IsCalled(item) == true ? passing?.Call(item) : null;
    }

    async Task FlyAsync(Pellet pellet, Vector2 from, UiNode counter, float delay, IDisposable shown)
    {
        var ui = Get<UiRoot>();
        using var landed = shown;
        ui[UiStackingCategory.Pellets].Add(pellet);
        try
        {
            await Loop.Delay(delay, pellet.UntilDestroyed);
            await pellet.FlyAsync(from / ui.Unit, AnyLeap(), Target);
            landing.Emit(5, Target());
            Get<IAudioService>().Play("collect");
            if (counter.IsEnabled) _ = Tween.PunchScale(counter, by: new(.14f), seconds: .3f);
        }
        finally
        {
            pellet.Destroy();
        }

        Vector2 Target() => counter.WindowBounds.Center / ui.Unit;
    }

    /// <summary>Upwards, more or less.</summary>
    Vector2 AnyLeap()
    {
        var turn = (random.NextSingle() - .5f) * 2.2f;
        return new Vector2(MathF.Sin(turn), -MathF.Cos(turn)) * Leap * (.7f + .6f * random.NextSingle());
    }
}

using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Ui.Effects;

/// <summary>Lets what the player has gained fly to the counters that show it.</summary>
public interface IRewardPelletService
{
    /// <summary>Until disposed, <paramref name="counter"/> receives what <paramref name="wants"/> says; the newest is asked first.</summary>
    IDisposable AddTarget(UiNode counter, Func<ItemId, bool> wants);

    /// <summary>The gains are the player's already; each counter shows its own once it has landed.</summary>
    void Fly(Vector2 fromWindowPoint, IEnumerable<ItemAmount> gains, Func<ItemAmount, IDisposable> holdBack);
}

sealed class RewardPelletService : GameService, IRewardPelletService
{
    const int MostPellets = 6;
    const float Size = 66, Seconds = .75f, Between = .07f, Spread = 90;

    readonly List<(UiNode Counter, Func<ItemId, bool> Wants)> targets = [];
    readonly Random random = new(1);

    public IDisposable AddTarget(UiNode counter, Func<ItemId, bool> wants)
    {
        var target = (counter, wants);
        targets.Insert(0, target);
        return new Finally(() => targets.Remove(target));
    }

    public void Fly(Vector2 fromWindowPoint, IEnumerable<ItemAmount> gains, Func<ItemAmount, IDisposable> holdBack)
    {
        var delay = 0f;
        foreach (var gain in gains)
        {
            if (gain.Amount <= 0 || TargetOf(gain.Item) is not { } counter) continue;
            var icon = Design.IconOf(Design.Items[gain.Item]);
            var count = (int)Math.Min(MostPellets, gain.Amount);
            for (var i = 0; i < count; i++, delay += Between)
            {
                var share = gain.Amount * (i + 1) / count - gain.Amount * i / count;
                var (start, shown) = (delay, holdBack(gain with { Amount = share }));
                Guard.InBackground(() => FlyAsync(fromWindowPoint, counter, icon, start, shown));
            }
        }
    }

    UiNode? TargetOf(ItemId item) => targets.Find(target => target.Counter.IsEnabled && target.Wants(item)).Counter;

    async Task FlyAsync(Vector2 from, UiNode counter, string icon, float delay, IDisposable shown)
    {
        using (shown)
        {
            var ui = Get<UiRoot>();
            var pellet = ui[UiStackingCategory.Pellets].Add(new IconView(icon, Size) { Name = "pellet", Align = Align.Start });
            try
            {
                var start = Corner(from);
                var aside = start + new Vector3(Spread * (random.NextSingle() * 2 - 1), Spread * (random.NextSingle() - .8f), 0);
                pellet.Scale = Vector3.Zero;
                await Loop.Delay(delay, pellet.UntilDestroyed);
                _ = Tween.Scale(pellet, to: 1, seconds: .2f, Ease.OutBack, from: .3f);
                await Tween.Move(pellet, to: aside, seconds: .22f, Ease.OutQuad, from: start);
                var end = Corner(counter.WindowBounds.Center);
                var bend = new Vector3(0, -Spread * 2, 0);
                await Tween.Fly(pellet, new(aside, aside + bend, end - bend * .5f, end), Seconds);
                if (counter.IsEnabled) _ = Tween.PunchScale(counter, by: new(.12f), seconds: .3f);
            }
            finally
            {
                pellet.Destroy();
            }
        }

        Vector3 Corner(Vector2 windowPoint) => new(windowPoint / Get<UiRoot>().Unit - new Vector2(Size / 2), 0);
    }
}

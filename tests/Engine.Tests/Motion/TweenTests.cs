/*
 * Runs tweens and sequences on a test stage and checks their values on the way, their exact end
 * values, and how they end when hidden, replaced, killed or destroyed. Time passes through
 * test.Run, so a test can stop in the middle of a movement. Callbacks and the Wait helper write
 * into one shared list of calls, which gives both the outcome and its order.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Tests.Motion;

public sealed class TweenTests : IDisposable
{
    readonly TestStage test = new();
    readonly SceneObject card;
    readonly List<string> calls = [];

    public TweenTests() => card = test.Add(new SceneObject());

    public void Dispose() => test.Dispose();

    [Fact]
    public void A_card_moves_after_its_delay_and_arrives_exactly()
    {
        var move = Tween.Move(card, to: new(3, .1f, 0), seconds: 1, Ease.Linear).After(.5f);

        test.Run(.5);
        Assert.Equal(0, card.Position.X, .04f);
        test.Run(.5);
        Assert.Equal(1.5f, card.Position.X, .04f);
        Assert.True(move.IsActive);
        // The whole takes 1.5 s, delay included. The target is compared without tolerance, so the
        // last frame must set it and not add up small steps.
        test.Run(.51);
        Assert.Equal(new(3, .1f, 0), card.Position);
        Assert.False(move.IsActive);
    }

    /// <summary>
    /// Killing or replacing leaves the size reached at half time, 1.5. Hiding, destroying or
    /// quitting puts the end value 2 but still cancels the wait, and the OnEnd callback stays
    /// silent.
    /// </summary>
    [Theory]
    [InlineData("run", 2, "end completed")]
    [InlineData("complete", 2, "end completed")]
    [InlineData("kill", 1.5f, "cancelled")]
    [InlineData("replace", 1.5f, "cancelled")]
    [InlineData("hide", 2, "cancelled")]
    [InlineData("destroy", 2, "cancelled")]
    [InlineData("hide parent", 2, "cancelled")]
    [InlineData("quit", 2, "cancelled")]
    public void Awaiting_ends_however_the_tween_ends(string how, float size, string outcome)
    {
        var icon = card.Add(new SceneObject());
        var growth = Tween.Scale(icon, to: 2, seconds: 1, Ease.Linear).OnEnd(() => calls.Add("end"));
        // Wait runs up to its await before it returns, so it is listening before time passes.
        Wait(growth);
        test.Run(.5);

        if (how == "run") test.Run(.6);
        if (how == "complete") growth.Complete();
        if (how == "kill") growth.Kill();
        // The new tween has a short delay, so a little time must run for it to take over. It has
        // hardly moved by then, and the size is still within .03 of 1.5.
        if (how == "replace") Tween.Scale(icon, to: 2, seconds: 1).After(.01f);
        if (how == "replace") test.Run(.01);
        if (how == "hide") icon.Active = false;
        if (how == "destroy") icon.Destroy();
        if (how == "hide parent") card.Active = false;
        if (how == "quit") test.Stage.Root.Destroy();

        Assert.Equal(outcome, string.Join(' ', calls));
        Assert.Equal(size, icon.Scale.X, .03f);
    }

    [Fact]
    public void What_was_hidden_on_its_way_in_is_complete_the_next_time()
    {
        Tween.Scale(card, from: 0, to: 1.2f, seconds: .2f).After(.1f);
        Tween.Scale(card, to: 1, seconds: .1f).After(.3f);
        // The from value shows at once, even though the tween is still waiting for its delay.
        Assert.Equal(0, card.Scale.X);

        // Neither tween has begun yet. Hiding must still leave the result of the later one, 1, and
        // not the 1.2 of the first.
        card.Active = false;

        Assert.Equal(Vector3.One, card.Scale);
    }

    [Fact]
    public void A_hidden_object_can_get_its_tween_before_it_is_shown()
    {
        var icon = new SceneObject { Active = false };
        card.Add(icon);
        // Hiding ends running tweens, but one made for an object that is hidden already waits for
        // it to be shown.
        Tween.Scale(icon, from: 0, to: 1, seconds: 1);

        icon.Active = true;
        test.Run(.1);

        Assert.InRange(icon.Scale.X, .05f, .5f);
    }

    [Fact]
    public void Punches_in_quick_succession_keep_the_rest_size()
    {
        // The punches last .4 s and come .05 s apart, so they overlap. If one took the enlarged
        // scale of the moment for its rest size, the card would not come back to exactly 1.
        for (var i = 0; i < 5; i++)
        {
            Tween.PunchScale(card, by: new(.5f), seconds: .4f);
            test.Run(.05);
            Assert.True(card.Scale.X > 1);
        }
        test.Run(.5);

        Assert.Equal(Vector3.One, card.Scale);
    }

    [Fact]
    public void Counting_reaches_large_numbers_exactly_and_tells_each_number_once()
    {
        var shown = new List<long>();
        // The distance between these two does not fit into a long, and a double can't hold the
        // upper one exactly.
        Tween.Count(card, from: long.MinValue, to: long.MaxValue, seconds: .1f, shown.Add);
        test.Run(.2);
        Assert.Equal(long.MaxValue, shown[^1]);

        shown.Clear();
        // Many frames fall on the same number, yet the callback hears it once; the start value is
        // told too.
        Tween.Count(card, from: 3, to: 0, seconds: 1, shown.Add);
        test.Run(1.1);
        Assert.Equal([3, 2, 1, 0], shown);
    }

    [Fact]
    public void Looks_change_over_time()
    {
        var panel = test.Add(new UiNode());
        Tween.Fade(panel, to: 1, seconds: 1, Ease.Linear, from: 0);
        Tween.Tint(panel, to: new(SKColors.Black, Greyness: 1), seconds: 1, Ease.Linear);

        test.Run(.5);

        Assert.Equal(.5f, panel.Opacity, .02f);
        Assert.Equal((128f, .5f), (MathF.Round(panel.Tint.Color.Red), MathF.Round(panel.Tint.Greyness, 1)));
    }

    [Fact]
    public void A_flight_follows_its_curves_in_elapsed_seconds()
    {
        var path = new Bezier(new(0), new(0), new(10, 0, 0), new(10, 0, 0));
        // Both functions get seconds and not a fraction: after 1 s progress is .5 and scale 2. In
        // the end they are asked for 2 s exactly, which gives x 10 and scale 3 although a little
        // more time has passed.
        Tween.Fly(card, path, seconds: 2, progress: time => time / 2, scale: time => 1 + time);

        test.Run(1);
        Assert.Equal((5, 2), (MathF.Round(card.Position.X, 1), MathF.Round(card.Scale.X, 1)));
        test.Run(1.01);
        Assert.Equal((10, 3), (card.Position.X, card.Scale.X));
    }

    [Fact]
    public void A_sequence_plays_its_steps_in_time_repeats_and_ends_as_one()
    {
        // One round takes .3 s: growing to .1, the callback, a wait to .2, and shrinking to .3.
        // Insert puts the move beside the wait, from .1 to .2, without making the round longer.
        var sequence = new Sequence(card)
            .Append(Tween.Scale(card, to: 2, seconds: .1f, Ease.Linear))
            .Append(() => calls.Add("large"))
            .Wait(.1f)
            .Append(Tween.Scale(card, to: 1, seconds: .1f, Ease.Linear))
            .Insert(.1f, Tween.Move(card, to: Vector3.UnitX, seconds: .1f))
            .Repeat(2);
        Wait(sequence);

        test.Run(.15);
        Assert.Equal((2, "large"), (card.Scale.X, string.Join(' ', calls)));
        test.Run(.1);
        Assert.Equal((1.5f, 1f), (MathF.Round(card.Scale.X, 1), card.Position.X));
        // At .35 s the second round is .05 s old. It begins from the first values again, so the
        // card is back at x 0 and halfway to scale 2.
        test.Run(.1);
        Assert.Equal((1.5f, 0f), (MathF.Round(card.Scale.X, 1), card.Position.X));
        test.Run(.3);
        Assert.Equal("large large completed", string.Join(' ', calls));

        calls.Clear();
        // Restart goes back to the first values at once. Complete then jumps to the end and makes
        // the callback once, although two rounds are set. The earlier await is over and adds
        // nothing.
        sequence.Restart();
        Assert.Equal(Vector3.Zero, card.Position);
        sequence.Complete();
        Assert.Equal((Vector3.UnitX, "large"), (card.Position, string.Join(' ', calls)));
    }

    [Fact]
    public void A_thousand_running_tweens_allocate_nothing()
    {
        // Repeating keeps the tweens alive while allocations are measured. The frames there make
        // 1.6 s, so they include a turn after 1 s.
        for (var i = 0; i < 1000; i++)
            Tween.Move(test.Add(new SceneObject()), to: Vector3.UnitY, seconds: 1).Repeat(backAndForth: true);
        // Lets the tweens get under way first, so that what starting them allocates is not
        // counted.
        test.Run(.1);

        Assert.Equal(0, Allocations.Of(() =>
        {
            for (var frame = 0; frame < 100; frame++) test.Stage.Update(.016f);
        }));
    }

    /// <summary>
    /// Returns at the first await, so the test can go on moving the clock. A cancelled tween throws
    /// into the await, and the catch turns that into an entry in the list.
    /// </summary>
    async void Wait(Tween tween)
    {
        try
        {
            await tween;
            calls.Add("completed");
        }
        catch (OperationCanceledException)
        {
            calls.Add("cancelled");
        }
    }
}

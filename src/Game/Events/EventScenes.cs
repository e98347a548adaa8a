/*
 * Registers gallery scenes that show event dialogs without waiting for the calendar. Scenes that
 * need a live event go through the local Scene function, which starts the event, marks it as seen
 * and then builds the dialog; Ladder uses it and also sets up items and points by cheat requests.
 * The info, survey and conversion scenes build their dialogs directly from the design data, with
 * invented parameters where needed. AddTo only registers the scenes, while their lambdas do the
 * work.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events.Conversion;
using Kestrel.Tidewood.Game.Events.EggHunt;
using Kestrel.Tidewood.Game.Events.Intros;
using Kestrel.Tidewood.Game.Events.Survey;
using Kestrel.Tidewood.Game.Events.Thresholds;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events;

/// <summary>The gallery's scenes. Each lets its event run first, whatever the calendar says.</summary>
static class EventScenes
{
    public static void AddTo(GameSetup game)
    {
        var design = game.Options.Design;
        foreach (var entry in design.EventLifecycles)
        {
            var type = design.Events[entry.Event];
            // Its run is never active, so closing the dialog leads nowhere.
            game.Scene($"events/info/{entry.Name}", () => EventInfoDialogBase.Create(entry.InfoDialog, type)
                .Setup(new() { StartTime = int.MaxValue, EndTime = Now() + SceneEvents.Duration }));
        }
        // 95 points count as delivered already, and items worth 240 more are added to the
        // inventory.
        Ladder("events/ladder-deliver", "harvestFair", delivered: 95, held: 240);
        Ladder("events/ladder-collect", "starlightNights", delivered: 50, held: 130);
        Scene("events/egg-hunt", "eggHunt", (type, _) => Task.FromResult<UiNode>(new EggHuntDialog(type)));
        game.Scene("events/survey", () => new SurveyDialog(design.Events["islandSurvey"]));
        game.Scene("events/conversion", () => Conversion(design, "starlightNights", count: 3));
        game.Scene("events/conversion-long", () => Conversion(design, "mistIsleRises", count: 7));

        void Ladder(string name, string host, int delivered, int held) => Scene(name, host, async (type, run) =>
        {
            // The id is read unchecked, so only an event with a threshold event can host a ladder.
            var ladder = design.ThresholdEvents[type.ThresholdEventId!.Value];
            var more = new ItemTransaction(ladder.PointsType, held).ToItemParam();
            // Both requests are awaited before the dialog is made, so that it is built after the
            // items and points were set.
            await Network().SendNetworkMessageAsync(new AddItemsCheatRequest { Item = { more } });
            await Network().SendNetworkMessageAsync(
                new SetEventThresholdPointsCheatRequest { EventId = run.EventId, Points = delivered });
            return ThresholdEventDialogs.Create(ladder);
        });

        void Scene(string name, string eventName, Func<EventType, EventParam, Task<UiNode>> createAsync) =>
            game.Scene(name, async () =>
            {
                var type = design.Events[eventName];
                var run = await game.RunEventAsync(type.Id);
                // Needs the id of the run, which exists only once the event has been started.
                await game.Get<IEventService>().MarkEventAsSeenAsync(run.EventId);
                return await createAsync(type, run);
            });

        // A function and not a value, as is the one below, so that the service is asked for when a
        // scene runs and not at registration.
        int Now() => game.Get<ITimeService>().CurrentUtcTimestampInt;

        INetworkService Network() => game.Get<INetworkService>();
    }

    /// <summary>With two prizes for the points that were held.</summary>
    static EventResourceConversionDialog Conversion(DesignData design, string eventName, int count)
    {
        var (type, coins) = (design.Events[eventName], design.Constants.SoftCurrency);
        var body = new InboxMessageEventResourceConversionBodyParam { BalancingId = type.Id.Value };
        // Amounts fall from 12 by one per resource. At a rate of 5, the first pair turns 12 into
        // 60 coins and the second 11 into 55. The count must not exceed 12, or amounts would drop
        // to 0 and below. An event with fewer resources gives fewer pairs.
        foreach (var (index, good) in type.EventResource.Take(count).Select(id => design.Resources[id]).Index())
            body.Conversion.Add(new ConversionItemPair
            {
                Input = new ItemTransaction(good.Item, 12 - index).ToItemParam(),
                Output = new ItemTransaction(coins, (12 - index) * (long)good.ConversionRate[0].Amount).ToItemParam(),
            });
        var gems = new ItemTransaction(design.Constants.HardCurrency, 2).ToItemParam();
        // Repeats the first pair's input with another output, so that one resource brings two
        // prizes. This needs at least one pair from the loop.
        body.Conversion.Insert(1, new() { Input = body.Conversion[0].Input, Output = gems });
        // Taken after the insertion, so that the extra prize is part of the total.
        var total = body.Conversion.Select(pair => pair.Output.ToItemTransaction()).Summed();
        return new(body, [.. total.Select(gain => gain.ToItemParam())]);
    }
}

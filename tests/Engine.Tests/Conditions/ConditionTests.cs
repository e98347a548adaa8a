using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Tests.Conditions;

public sealed class ConditionTests
{
    sealed record TideEvent : IGameEvent;

    sealed class Lamp : Component;

    [Theory]
    [InlineData("", true, false, true)]
    [InlineData("++", true, true, false)]
    [InlineData("-+", false, true, false)]
    [InlineData("--", false, false, true)]
    public void Lists_combine_their_answers(string answers, bool all, bool any, bool none)
    {
        IValue<bool>[] conditions = [.. answers.Select(answer => new StaticCondition(answer == '+'))];
        Assert.Equal([all, any, none], Enum.GetValues<TrueWhen>().Select(
            rule => new ConditionList(rule, conditions).IsConditionTrue()));
    }

    [Fact]
    public void A_list_tells_each_change_once_and_asks_nothing_without_listeners()
    {
        var events = new EventsDispatcher();
        var isHighTide = true;
        var asked = 0;
        var tide = new EventCondition(events, () => ++asked > 0 && isHighTide).On<TideEvent>();
        var list = ConditionList.All(tide, new Value<bool>(true));
        var heard = new List<bool>();
        list.AddConditionUpdatedListener(heard.Add);
        list.AddConditionUpdatedListener(heard.Add);

        events.SendEvent(new TideEvent());
        isHighTide = false;
        Assert.False(list.IsConditionTrue());
        events.SendEvent(new TideEvent());
        Assert.Equal([false], heard);

        list.RemoveConditionUpdatedListener(heard.Add);
        asked = 0;
        events.SendEvent(new TideEvent());
        Assert.Equal(0, asked);
    }

    [Fact]
    public void Components_switch_and_destroy_their_targets_while_they_are_enabled()
    {
        using var test = new TestStage();
        var isNight = new Value<bool>();
        SceneObject moon = new(), sunset = new();
        Lamp lamp = new(), candle = new();
        var sky = test.Add(new SceneObject
        {
            Children = [moon, sunset],
            Components =
            [
                lamp,
                candle,
                new EnableOrDisableOnCondition(isNight, new ActionToTarget(moon),
                    new(sunset, ActionOnCondition.Destroy, ActionOnCondition.Enable)),
                new EnableOrDisableComponentOnCondition(isNight, lamp) { WhenFalse = ActionOnConditionTrue.Disable },
                new EnableOrDisableComponentOnCondition(isNight, candle)
                {
                    WhenTrue = ActionOnConditionTrue.RemoveComponent,
                },
            ],
        });
        Assert.False(moon.Active || lamp.IsEnabled);

        isNight.Current = true;
        Assert.True(moon.Active && lamp.IsEnabled && sunset.IsDestroyed && candle.IsDestroyed);

        sky.Active = false;
        isNight.Current = false;
        Assert.True(moon.Active);
        sky.Active = true;
        Assert.False(moon.Active);
    }
}

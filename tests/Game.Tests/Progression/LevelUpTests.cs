using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Ui.Dialogs;

namespace Kestrel.Tidewood.Game.Tests.Progression;

public sealed class LevelUpTests : IDisposable
{
    static readonly InventoryItemData
        Experience = TestIsland.Design.Constants.Experience, Coins = TestIsland.Design.Constants.SoftCurrency;

    readonly ScriptedGame game = new();
    int level = 1;

    public LevelUpTests() => game.Server.Answer = Answer;

    IPlayerService Player => game.Get<IPlayerService>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Each_level_is_taken_and_celebrated_alone_and_in_turn()
    {
        var connection = new TaskCompletionSource();
        game.Enter(State(experience: 0));
        game.Server.Delay = connection.Task;
        Gain(ExperienceFor(3) - 1);
        Gain(ExperienceFor(3));
        Assert.Single(game.Server.Requests);

        connection.SetResult();
        Celebrate(2);
        Celebrate(3);
        game.Player.RunFor(1);
        Assert.Equal(2, game.Server.Requests.Count);
        Assert.False(game.Get<ILevelUpService>().LevelUpInProgress.Current);
    }

    [Fact]
    public void Rewards_are_there_at_once_and_reach_their_counter_after_the_celebration()
    {
        game.Enter(State(experience: 0));
        var inventory = game.Get<IPlayerInventoryService>();
        Gain(ExperienceFor(2));
        var dialog = game.Player.Wait<LevelUpLayout>();
        game.Player.Wait<Label>(label => label.Text.Text == "1.5");
        game.Player.Press(Key.Enter);
        game.Player.RunFor(.5);
        Assert.False(dialog.IsDestroyed);
        Assert.Equal(50, inventory.GetAmount(Coins));
        Assert.Equal(0, Shown(inventory.Shown(Coins)));
        Celebrate(2);
        game.Player.Until(() => inventory.Shown(Coins).Current == 50);
    }

    [Fact]
    public void A_celebration_that_another_dialog_covers_can_still_be_left()
    {
        game.Enter(State(experience: 0));
        Gain(ExperienceFor(2));
        game.Player.Wait<LevelUpLayout>();
        game.Player.RunFor(.5);
        var cover = new ConfirmDialog("land.confirm");
        _ = game.Get<IUiStackingService>().AskAsync(cover);
        game.Player.RunFor(1);
        cover.Complete(true);

        Celebrate(2);
    }

    [Fact]
    public void Nobody_levels_up_while_the_state_is_taken_over()
    {
        game.Enter(State(experience: 0));
        level = 4;
        game.Enter(State(ExperienceFor(4)));
        Assert.Empty(game.Server.Requests);
        Assert.Equal(new(4, 0, ExperienceFor(5) - ExperienceFor(4)), Shown(Player.Progress));
    }

    [Fact]
    public void A_refused_level_is_asked_for_again_with_the_next_experience()
    {
        game.Enter(State(experience: 0));
        game.Server.Answer = _ => throw new NetworkException(CommandCode.PlayerLevelUp, StatusCode.PlayerLevelTooLow);
        Gain(ExperienceFor(2));
        Assert.Contains("PlayerLevelUp", Assert.Single(game.Errors));
        game.Errors.Clear();

        game.Server.Answer = Answer;
        Gain(ExperienceFor(2) + 1);
        Celebrate(2);
    }

    IMessage Answer(IMessage request) => request is PlayerLevelUpRequest
        ? new PlayerLevelUpResponse
        {
            PlayerLevel = ++level,
            Item = { new ItemTransaction(Coins, level * 25).ToItemParam() },
        }
        : throw new InvalidOperationException($"Unexpected {request}");

    PlayerGameStateResponse State(long experience) =>
        new() { PlayerLevel = level, Item = { new ItemTransaction(Experience, experience).ToItemParam() } };

    void Gain(long total) =>
        game.Get<IPlayerInventoryService>().Update([new ItemTransaction(Experience, total).ToItemParam()]);

    static long ExperienceFor(int level) =>
        TestIsland.Design.PlayerLevels[$"level-{level}"].Requirements!.CurrentResourceState.Single().Amount;

    void Celebrate(int reached)
    {
        var dialog = game.Player.Wait<LevelUpLayout>();
        Assert.Equal(reached, Player.PlayerLevel.Current);
        game.Player.Click(dialog.Claim);
        game.Player.Until(() => dialog.IsDestroyed);
    }

    T Shown<T>(Engine.Core.IValue<T> value)
    {
        game.Player.RunFor(.1);
        return value.Current;
    }
}

using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Progression;

namespace Kestrel.Tidewood.Desktop.Tests;

public sealed class FirstMinutesTests
{
    [Fact]
    public void A_new_player_builds_sows_harvests_grinds_and_rises() => Newcomer.Play("first-minutes", player =>
    {
        player.Look("the welcome", after: 3);
        player.Tap("field-1");
        player.Look("first harvest", after: .5);
        player.Wait(1);
        player.Tap("house-1");
        player.Await(() => player.Sees("Skip"));
        player.Look("the story", after: 3);
        player.Press("Skip");
        player.Look("the island", after: 3);

        Build("Wheat field", "field-1");
        Build("Windmill", "windmill-1");
        Work("field-1", "Sow");
        Work("windmill-1", "Grind");
        for (var harvests = 0; harvests < 20 && !HasRisen(); harvests++) Work("field-1", "Sow");
        player.Look("a new level", after: 4);
        player.Press("Hooray!");
        player.Look("what comes next");
        Assert.Equal(2, player.Get<IPlayerService>().PlayerLevel.Current);

        bool HasRisen()
        {
            player.Wait(4);
            return player.Sees("Hooray!");
        }

        void Build(string name, string type)
        {
            player.Press("Build");
            player.Press("Work");
            player.Look("the menu");
            player.Press(name);
            player.Look($"{type} in the hand");
            player.Confirm();
            player.Look($"{type} begun");
            player.Await(type, BuildingState.ConstructionFinished);
            player.Look($"{type} built");
            player.Tap(type);
            player.Await(type, BuildingState.Idle);
            player.Look($"{type} unveiled");
        }

        void Work(string type, string start)
        {
            player.Tap(type);
            player.Look($"{type} chosen");
            player.Press(start);
            player.Look($"{type} at work");
            player.Await(type, BuildingState.ProductionFinished);
            player.Look($"{type} ready");
            player.Tap(type);
            player.Look($"{type} emptied", after: .4);
        }
    });
}

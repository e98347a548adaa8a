using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.NameSigns;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Progression;

public sealed class NameTests : IDisposable
{
    readonly TestIsland island = new TestIsland().Enter();

    public void Dispose() => island.Dispose();

    [Fact]
    public void A_refused_name_is_explained_and_the_dialog_waits_for_a_better_one()
    {
        island.Player.Click(island.Player.Wait<PlayerLevelDisplay>().Find<Button>()!);
        island.Player.Click(island.Player.Wait<LevelDialog>().Rename);
        (string Name, string Reason)[] refused =
            [("12345", "at least one letter"), ("1st mate", "Begin with"), ("<b>Ada", "Only"), ("Admin", "allowed")];
        foreach (var (name, reason) in refused)
        {
            Submit(name);
            island.Player.Wait<Label>(label => label.Text.Text.Contains(reason));
        }

        Submit("Ada");

        island.Player.Until(() => island.Player.Find<ChangeNameLayout>() is null);
        Assert.Equal("Ada", island.Get<IPlayerService>().PlayerName.Current);
        var lookup = island.Get<IPlayerInfoLookupService>();
        var own = island.Start(() => lookup.GetPlayerInfoAsync(island.Get<IPlayerService>().PlayerId.Current));
        Assert.Equal("Ada", island.Finish(own).PlayerName);
        Assert.Equal("Unknown islander", island.Finish(island.Start(() => lookup.GetPlayerInfoAsync(999))).PlayerName);
    }

    [Fact]
    public void The_sign_shows_the_name_that_was_given_at_it()
    {
        island.GrowTo(2);
        var sign = island.Get<Engine.Entities.World>().With<IslandNameSignTag>().Single();
        island.Get<IGameCamera>().Focus(sign.Get<WorldPosition>().Value);
        island.Player.RunFor(3);
        island.Tap(sign);

        Submit("Gull's Rest");

        island.Player.Wait<IslandNameSignText>(text => text.Find<Label>()!.Text.Text == "Gull's Rest");
        var place = island.Get<IPlayerService>().IslandPlace(BuildingGroundType.Home);
        Assert.Equal("on Gull's Rest", island.Get<ILocalizationService>().Localize(place).Text);
    }

    [Fact]
    public void A_dog_that_was_never_named_has_a_name_in_each_language()
    {
        var texts = island.Get<ILocalizationService>();
        List<string> shown = [];
        foreach (var language in (string[])["en", "de"])
        {
            texts.TrySetLanguage(language);
            island.Get<IRenamableObjectService>()
                .TryGetRenamableName(RenamableObjectType.RenamableLuckyTreatDog, out var name);
            shown.Add(name!);
        }
        Assert.Equal(["Biscuit", "Krümel"], shown);
    }

    void Submit(string name)
    {
        var layout = island.Player.Wait<ChangeNameLayout>();
        layout.Input.Text = name;
        island.Player.Click(layout.Confirm);
    }
}

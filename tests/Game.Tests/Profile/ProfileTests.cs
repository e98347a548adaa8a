/*
 * Checks the player profile: its picture, its country, its trophy, and what happens when it can't
 * be shown. Most tests start an island from a saved sample, open the profile by a click on the
 * picture in the HUD or through a ProfileDialogOpener, and read the result from the dialogs. One
 * test looks only at the design data and needs no island. The short runs between clicks let
 * dialogs and lists settle, as a click on something still moving could miss.
 */
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Events.Tournaments.Leagues;
using Kestrel.Tidewood.Game.Guilds.Ui.Forms;
using Kestrel.Tidewood.Game.Profile;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Profile;

public sealed class ProfileTests
{
    [Fact]
    public void An_earned_picture_is_worn_everywhere_and_a_locked_one_only_tried_on()
    {
        using var island = new TestIsland(sample: 8);
        var hud = island.Player.Wait<HudMainProfilePicture>();
        island.Player.Click(hud);
        island.Player.Click(island.Player.Wait<PlayerProfilePictureEdit>());
        var dialog = island.Player.Wait<ProfilePictureDialog>();
        var list = island.Player.Wait<RecyclingList<ProfilePictureResourceData>>(shown => shown.Items.Count > 0);
        island.Player.RunFor(.5);
        // False sorts before true and OrderBy keeps the order of equals, so this holds exactly
        // when the unlocked pictures all stand before the locked ones.
        Assert.Equal(list.Items.OrderBy(part => !part.IsUnlocked), list.Items);
        Assert.DoesNotContain(list.Items, part => part.ResourceId == Id("pumpkinPicture"));

        var save = dialog.Find<ProfilePicturePreviewPanel>()!.Find<Button>()!;
        Choose("parrotPicture");
        // A locked picture can be chosen for the preview, but saving it stays closed.
        Assert.False(save.IsAvailable);

        Choose("foxPicture");
        island.Player.Click(save);
        island.Player.Until(() => dialog.Ended.IsCompleted);
        island.Player.RunFor(.5);
        // Asks the server, so this proves that the choice was stored and not merely drawn.
        Assert.Equal(Id("foxPicture"), island.Ask(new PlayerGameStateRequest()).Visual.ProfilePictureId);
        // The HUD picture was found before the change and the profile is still open, so both must
        // have renewed themselves without being opened again.
        Assert.All(new UiNode[] { hud, island.Player.Wait<OwnPlayerProfileInformation>() }, holder => Assert.Equal(
            Id("foxPicture"),
            holder.Find<CustomizableProfilePicture>()!.Data.CustomizableProfilePictureData.ProfilePictureId));

        void Choose(string picture)
        {
            island.Player.Click(
                island.Player.Wait<ProfilePictureCellView>(cell => cell.Item.ResourceId == Id(picture)));
            island.Player.RunFor(.3);
        }
    }

    [Fact]
    public void A_player_of_an_older_world_gets_the_free_pictures()
    {
        using var island = new TestIsland(oldWorld: true);
        // The cat comes as a gift to the old world. The rabbit stays at 0, so not just any picture
        // is handed out.
        Assert.Equal((1, 0), (island.Amount("catPicture"), island.Amount("rabbitPicture")));
    }

    /// <summary>
    /// Guards the design data: a picture that is neither free nor among these rewards could not be
    /// earned through them. Rewards are gathered from player levels, achievement levels and
    /// threshold events. Of the events only the first bracket counts, so a picture given in a later
    /// bracket alone fails here.
    /// </summary>
    [Fact]
    public void Whatever_is_not_free_is_a_reward_somewhere()
    {
        var design = TestIsland.Design;
        var rewards = design.PlayerLevels.SelectMany(level => level.Rewards)
            .Concat(design.Achievements.SelectMany(each => each.AchievementLevel).SelectMany(level => level.Rewards))
            .Concat(design.ThresholdEvents.SelectMany(each => each.LevelBrackets[0].Threshold)
                .SelectMany(step => step.ThresholdReward))
            .Select(reward => reward.Item.Id);
        // What is left after taking away the rewards are the ids of pictures without a source, and
        // a failure lists them.
        Assert.Empty(design.ProfilePictureResources.Where(part => !part.IsFree).Select(part => part.Resource.Value)
            .Except(rewards));
    }

    [Fact]
    public void A_player_whose_system_names_no_country_has_none_and_keeps_the_change_for_later()
    {
        using var island = new TestIsland(
            sample: 8, configure: options => options with { Device = options.Device with { CountryCode = "" } });
        island.Player.Click(island.Player.Wait<HudMainProfilePicture>());
        var selector = island.Player.Wait<CountrySelector>();
        // Opens the list and confirms the choice unchanged, twice. The second round shows that
        // confirming "Unavailable" keeps it selected and doesn't turn it into some country.
        for (var time = 1; time <= 2; time++)
        {
            island.Player.RunFor(.5);
            island.Player.Click(selector);
            var countries = island.Player.Wait<RecyclingList<SelectionData>>();
            // Assert.Single also makes sure that no second entry is marked.
            Assert.Equal(CountryType.Unavailable, Assert.Single(countries.Items, entry => entry.IsSelected).Id);
            island.Player.RunFor(.5);
            island.Player.Click(island.Player.Ui.FindControl("dialogs.choose")!);
        }
        Assert.Equal("", selector.SelectedCountryCode);
    }

    [Fact]
    public void The_profile_of_nobody_closes_by_itself()
    {
        using var island = new TestIsland();
        // No player has this id. Finish waits for the task, so the dialog must close without a
        // click or the test would hang here.
        island.Finish(new ProfileDialogOpener(island.Player.Ui.Stage).ShowProfileAsync(999));
        Assert.Null(island.Player.Find<PlayerProfileDialog>());
    }

    [Fact]
    public void A_profile_that_cannot_be_loaded_closes_and_says_so()
    {
        using var island = new TestIsland(sample: 8);
        // Set before the click, because opening the profile is what sends the command to be
        // refused.
        island.Wire.RefuseNextCommand(CommandCode.PlayerProfile, StatusCode.CommandFailed);
        island.Player.Click(island.Player.Wait<HudMainProfilePicture>());
        // The message is looked for first; the dialog may take a moment longer to go.
        Assert.Contains("didn't work", island.Player.Wait<FloatingText>().Text.Text);
        island.Player.Until(() => island.Player.Find<PlayerProfileDialog>() is null);
    }

    /// <summary>
    /// The same dialog opens from one's own profile and from another's, and its sentence must fit
    /// the player whose trophy was pressed.
    /// </summary>
    [Theory]
    [InlineData(true, "You are in the")]
    [InlineData(false, "This player is in the")]
    public void A_trophy_opens_the_leagues_and_tells_whose_is_marked(bool isOwn, string sentence)
    {
        using var island = new TestIsland(sample: 8, neighbours: true);
        island.Player.RunFor(6); // The neighbours move in a little after the start.
        var own = island.Get<IPlayerService>().PlayerId.Current;
        // The id after one's own belongs to a neighbour, which is why the sample needs neighbours
        // and the wait above. The task is not awaited, since the test goes on while the profile is
        // open.
        _ = new ProfileDialogOpener(island.Player.Ui.Stage).ShowProfileAsync(isOwn ? own : own + 1);
        var accomplishments = island.Player.Wait<PlayerAccomplishments>();
        island.Player.RunFor(1);

        island.Player.Click(accomplishments.Find<PressArea>()!);
        var leagues = island.Player.Wait<LeaguesDialog>();
        island.Player.RunFor(.5);
        Assert.Contains(leagues.All<Label>(), label => label.Text.Text.Contains(sentence));
    }

    /// <summary>
    /// Turns a picture's name in the design data into the number that the game state and the views
    /// use.
    /// </summary>
    static int Id(string resource) => TestIsland.Design.Resources[resource].Id.Value;
}

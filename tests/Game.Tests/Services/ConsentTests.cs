/*
 * Checks that nothing is recorded before the player agrees, that the answer outlives a restart,
 * and that each category governs its own records. Most tests go through the real dialogs: they
 * start an island, press a control, then call FilesAfterPlaying to see which record files have
 * content. Two starts in one test share nothing but the settings field, so whatever the second one
 * knows was saved by the first. The last test replaces the island with a ScriptedGame to make the
 * consent platform itself fail.
 */
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Services;
using Kestrel.Tidewood.Game.Services.Adverts;
using Kestrel.Tidewood.Game.Services.Consent;
using Kestrel.Tidewood.Game.Services.Consent.Ui;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tests.Services;

public sealed class ConsentTests
{
    /// <summary>
    /// FilesAfterPlaying filters this array, so its results come in this order and the expected
    /// arrays must follow it.
    /// </summary>
    static readonly string[] Files = ["tracking", "attribution", "analytics"];

    /// <summary>
    /// Carries the answer from the first start to the second. xUnit creates a new instance of the
    /// class for each case, so no answer leaks from one case into another.
    /// </summary>
    readonly SaveService settings = new("");

    [Theory]
    [InlineData("consent.acceptAll", true)]
    [InlineData("consent.rejectAll", false)]
    public void The_first_start_waits_for_one_press_and_the_next_remembers_it(string answer, bool isAllowed)
    {
        using (var first = Start())
        {
            var banner = first.Player.Wait<ConsentBannerDialog>();
            // Twenty seconds without a press show that the start waits for the answer and does not
            // go on by itself.
            first.Player.RunFor(20);
            Assert.False(first.Get<IInitializationStateService>().IsGameReady);
            Assert.Empty(FilesAfterPlaying(first));

            first.Player.Click(banner.FindControl(answer)!);
            first.Connect();
            var steps = first.Recorded("tracking", "gamestate_name");
            // After a refusal there is no first step, so the chain gives null and the fallback
            // turns it into false, which equals isAllowed. After a yes the first step has to be
            // the dialog's own.
            Assert.Equal(isAllowed, steps.FirstOrDefault()?.EndsWith("_CONSENT_DIALOG_ACCEPT_ALL") ?? false);
        }

        // The first island is disposed by now, so the two never use the settings at the same time.
        using var second = Start();
        second.Connect();
        Assert.Equal(isAllowed ? Files : [], FilesAfterPlaying(second));
        Assert.Equal(isAllowed, second.Recorded("tracking", "gamestate_name").FirstOrDefault() == "BOOT");
        Assert.DoesNotContain(second.Recorded("tracking", "gamestate_name"), step => step.Contains("DIALOG"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Leaving_the_question_allows_nothing_and_the_next_start_asks_again(bool looksAtSwitches)
    {
        using (var first = Start())
        {
            var banner = first.Player.Wait<ConsentBannerDialog>();
            // With looksAtSwitches the preferences are open when Escape is pressed, otherwise only
            // the banner is. Neither way of leaving may count as an answer.
            if (looksAtSwitches) first.Player.Click(banner.FindControl("consent.manage")!);
            if (looksAtSwitches) first.Player.Wait<ConsentPreferencesDialog>();
            first.Player.Press(Key.Escape);
            first.Connect();
            Assert.Empty(FilesAfterPlaying(first));
        }

        using var second = Start();
        second.Player.Wait<ConsentBannerDialog>();
    }

    /// <summary>
    /// A null file marks a category whose consent is stored but which opens none of the three
    /// record files.
    /// </summary>
    [Theory]
    [InlineData(ConsentCategory.Performance, "tracking")]
    [InlineData(ConsentCategory.Attribution, "attribution")]
    [InlineData(ConsentCategory.CloudServicesAnalytics, "analytics")]
    [InlineData(ConsentCategory.AdNetwork, null)]
    [InlineData(ConsentCategory.SocialMedia, null)]
    public void Each_switch_of_the_settings_allows_and_withdraws_its_own_records(ConsentCategory category, string? file)
    {
        using var island = new TestIsland();
        var consent = island.Get<IConsentManagementService>();
        island.Player.Click(island.Player.Wait<Button>(button => button.Icon == "gear"));

        Switch(island, category, "consent.save");
        Assert.True(consent.HasUserGivenConsent(category));
        Assert.Equal(file is null ? [] : [file], FilesAfterPlaying(island));

        // Three flips in a row: the first is saved as yes, the second is dropped by Escape, the
        // third is saved as no. Had Escape kept the second flip, the third would turn the switch
        // on again and the check for a refusal would fail.
        Switch(island, category, closingWith: null);
        Assert.True(consent.HasUserGivenConsent(category));

        Switch(island, category, "consent.save");
        Assert.False(consent.HasUserGivenConsent(category, out var rejected));
        Assert.Equal(["all"], rejected);
        Assert.Empty(FilesAfterPlaying(island));
    }

    [Fact]
    public void A_private_run_records_nothing_despite_a_saved_yes_and_takes_no_new_one()
    {
        // The yes is written straight into the settings, because a private run offers no dialog to
        // give it in.
        settings.Set(SaveKeys.HasSavedConsentSettings, true);
        settings.Set(SaveKeys.ConsentStatusForPerformance, 1);
        using var island = new TestIsland(
            configure: options => options with { Settings = settings, AsksForConsent = true, IsPrivate = true });

        island.Player.Click(island.Player.Wait<Button>(button => button.Icon == "gear"));
        island.ClickSettled<OpenConsentPreferencesDialogButton>(_ => true);

        Assert.Empty(FilesAfterPlaying(island));
        Assert.Equal("", settings.Get(WexoTrackingService.TrackingIdKey));
        // Find looks once and does not wait, which is enough here because FilesAfterPlaying has
        // already let more than a second pass since the click.
        Assert.Null(island.Player.Find<ConsentPreferencesDialog>());
    }

    [Fact]
    public void A_reset_refuses_everything_and_the_next_start_asks_again()
    {
        using (var first = Start())
        {
            first.Player.Click(first.Player.Wait<ConsentBannerDialog>().FindControl("consent.manage")!);
            first.Player.Click(first.Player.Wait<ConsentPreferencesDialog>().FindControl("consent.acceptAll")!);
            first.Connect();
            var consent = first.Get<IConsentManagementService>();
            Assert.True(consent.HasUserGivenConsentForPurpose(ConsentManagementService.TargetingSdksId));

            // The same consent object is asked before and after, so the reset has to take effect
            // in the running game and not only at the next start.
            consent.ResetConsentStatus();
            Assert.False(consent.HasUserGivenConsentForPurpose(ConsentManagementService.TargetingSdksId));
            Assert.Empty(FilesAfterPlaying(first));
        }

        using var second = Start();
        second.Player.Wait<ConsentBannerDialog>();
    }

    [Theory]
    [InlineData(nameof(LayerFault.ReportsError), 0)]
    [InlineData(nameof(LayerFault.Throws), 1)]
    [InlineData(nameof(LayerFault.NeverAnswers), 0)]
    public void A_platform_that_fails_asks_nothing_and_allows_nothing(string fault, int errors)
    {
        using var game = new ScriptedGame(new ConsentFeature(Enum.Parse<LayerFault>(fault)));
        var start = game.Get<ConsentManagementInitializer>().InitializeAsync("Consent");
        // A start that ends in an exception never satisfies this wait. When the platform never
        // answers, the initializer has to give up by itself within the limit.
        game.Player.Until(() => start.IsCompletedSuccessfully, limit: 11);

        var consent = game.Get<IConsentManagementService>();
        Assert.DoesNotContain(Enum.GetValues<ConsentCategory>(), consent.HasUserGivenConsent);
        Assert.True(consent.ShowConsentBannerAsync().IsCompleted);
        // RemoveAll returns how many entries it took out, so one call both counts the expected
        // errors and clears them: one if the platform throws, none for the other two faults.
        Assert.Equal(errors, game.Errors.RemoveAll(error => error.Contains("initialization threw")));
    }

    TestIsland Start() =>
        new(connects: false, configure: options => options with { Settings = settings, AsksForConsent = true });

    /// <param name="closingWith">Null leaves by Escape.</param>
    static void Switch(TestIsland island, ConsentCategory category, string? closingWith)
    {
        var player = island.Player;
        player.Click(player.Wait<OpenConsentPreferencesDialogButton>());
        var dialog = player.Wait<ConsentPreferencesDialog>();
        var row = player.Wait<ConsentCategoryScrollerItemView>(row => row.Data.ConsentCategory == category);
        player.RunFor(.5);
        player.Click(row);
        player.RunFor(.2);
        if (closingWith is null) player.Press(Key.Escape);
        else player.Click(dialog.FindControl(closingWith)!);
        // Waits for this very dialog to go. Otherwise the next call could find the old one, still
        // closing, and click in it.
        player.Until(() => dialog.IsDestroyed);
    }

    /// <summary>
    /// Sends one event of each kind that might be recorded and names the files that have lines. It
    /// looks at whole files, not only at new lines, so an empty result after a withdrawal also
    /// means that the earlier records are gone.
    /// </summary>
    static string[] FilesAfterPlaying(TestIsland island)
    {
        island.Player.RunFor(1.2);
        island.Get<ITrackingHelper>().ShopFunnel("opened", 1, 1);
        island.Events.SendEvent(new PlayerLevelUpEvent(1));
        island.Events.SendEvent(new MediationAdRevenuePaidEvent(new("network", "unit", "format", "place", 0)));
        return [.. Files.Where(file => island.Records(file).Length > 0)];
    }
}

/*
 * Plays out the founding of a guild with mouse and keyboard. Act checks the conditions, then hands
 * TryByHand an attempt that leaves the present guild, if there is one, and fills in the creation
 * form. Both steps open the guild dialog through OpenAsync and judge their success by asking the
 * guild service about membership, not by whether a press hit something. isFounder turns true once
 * an attempt succeeds, and from then on the habit does nothing.
 */
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Ui;
using Kestrel.Tidewood.Game.Guilds.Ui.Forms;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Has learnt enough in the first guild after a week, leaves it, and founds its own.</summary>
sealed class FoundingGuild : IHabit
{
    const int FirstVisit = 15;

    bool isFounder;

    public bool Act(Islander player)
    {
        // The price is tested before anything is pressed, so that nobody leaves a guild without
        // the means to found the next.
        if (isFounder || player.TimesByHand == 0 || player.Visits < FirstVisit
            || !player.Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.Guild)
            || !player.CanPay(player.Design.Guild.Cost)) return false;
        var guild = player.Get<IGuildService>();
        // Without a guild, TryLeave is skipped. If leaving works but founding fails, isFounder
        // stays false, and a later attempt goes straight to TryFound.
        isFounder = player.TryByHand("found guild", () =>
            (!guild.IsPlayerInGuild || TryLeave(player, guild)) && TryFound(player, guild));
        return isFounder;
    }

    static bool TryLeave(Islander player, IGuildService guild)
    {
        _ = player.Island.Start(OpenAsync(player));
        player.Press(player.See<GuildDialog>()?.FindControl("guildDialog.leave"));
        player.Hand.RunFor(.5);
        player.Press(player.Get<IUiStackingService>().Front?.All<Button>().LastOrDefault());
        player.Hand.RunFor(1);
        player.LookUp();
        return !guild.IsPlayerInGuild;
    }

    static bool TryFound(Islander player, IGuildService guild)
    {
        _ = player.Island.Start(OpenAsync(player));
        player.Press(player.See<GuildDialog>()?.All<Tab>().First(tab => tab is GuildDialogTab
        {
            TabType: GuildDialogTabType.Create,
        }));
        if (player.See<GuildForm>() is not { } form) return false;
        player.Press(form.NameInput);
        // Selects what the field holds already, so that the typed name replaces it.
        player.Hand.Press(Key.A, held: Key.LeftControl);
        player.Hand.Type("Robins Nest");
        player.Press(form.Find<GuildJoinPolicySelector>()?.All<SignButton>().LastOrDefault()); // Others may apply.
        player.Press(form.Parent!.FindControl("guildForm.create"));
        player.Press(player.See<GuildCreationConfirmationDialog>()?.FindControl("guildForm.create"));
        player.Hand.RunFor(1);
        player.LookUp();
        return guild.IsPlayerInGuild;
    }

    static Func<Task<bool>> OpenAsync(Islander player) => async () =>
    {
        await player.Get<IGuildService>().OpenGuildDialogAsync(GuildDialogTabType.Automatic);
        return true;
    };
}

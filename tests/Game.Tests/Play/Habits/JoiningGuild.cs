/*
 * Joins an open guild, at most one try per visit. Act picks a guild from the recommended ones and
 * lets TryJoin search for it by hand; if that fails, it joins through the service. Find does the
 * search and hands back the profile dialog, on which TryJoin presses the button.
 */
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Ui;
using Kestrel.Tidewood.Game.Guilds.Ui.Search;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Has heard of a guild that takes everybody, looks it up, and joins.</summary>
sealed class JoiningGuild : IHabit
{
    int visit;

    public bool Act(Islander player)
    {
        var guild = player.Get<IGuildService>();
        // While the feature is locked or the player is in a guild, the visit isn't used up. Once
        // past this test it is, even if no guild fits, so the list is fetched once per visit.
        if (visit == player.Visits || guild.IsPlayerInGuild
            || !player.Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.Guild)) return false;
        visit = player.Visits;
        // Besides the policy and the level, there must be a free place: 29 members of 30 will do,
        // 30 of 30 won't.
        var open = player.Do(() => guild.GetRecommendedGuildsAsync("", 20, 0)).FirstOrDefault(each =>
            each.JoinPolicy == GuildJoinPolicyType.Open && each.MinJoinLevel <= player.Level
            && each.MemberCount < each.MemberLimit);
        if (open is null) return false;
        return player.TryByHand("join guild", () => TryJoin(player, open)) || player.Do(
            () => guild.JoinGuildAsync(open.GuildId, open.MinJoinLevel, open.MemberCount, open.MemberLimit),
            agrees: true);
    }

    static bool TryJoin(Islander player, GuildSearchParam guild)
    {
        player.Press(Find(player, guild)?.FindControl("guildDialog.join"));
        player.Press(player.See<ConfirmDialog>()?.All<Button>().LastOrDefault());
        player.Hand.RunFor(1);
        player.LookUp();
        // Decides alone about success; a dialog that didn't show up has merely passed null to
        // Press.
        return player.Get<IGuildService>().IsPlayerInGuild;
    }

    /// <summary>Looks a guild up by its name.</summary>
    public static GuildProfileDialog? Find(Islander player, GuildSearchParam guild)
    {
        _ = player.Island.Start(async () =>
        {
            await player.Get<IGuildService>().OpenGuildDialogAsync(GuildDialogTabType.Search);
            return true;
        });
        player.Press(player.See<GuildSearchContent>()?.Find<TextField>());
        player.Hand.Type(guild.Name);
        player.Hand.Press(Key.Enter);
        player.Hand.RunFor(1);
        // Goes by the id, as the typed name may bring up other guilds, too.
        player.Press(player.See<GuildSearchItemView>(row => row.Item.GuildId == guild.GuildId));
        return player.See<GuildProfileDialog>();
    }
}

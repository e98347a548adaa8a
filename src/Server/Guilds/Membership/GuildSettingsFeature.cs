using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Profile;

namespace Kestrel.Tidewood.Server.Guilds.Membership;

/// <summary>Judges a guild's settings, and lets its officers change them.</summary>
sealed class GuildSettingsFeature(
    DesignData design, GuildRoster roster, GuildRecords records, GuildLog log, GuildCounterFeature counters) : Feature
{
    /// <summary>Returns the settings as they are stored, or refuses them.</summary>
    /// <param name="guild">Null for one that is about to be founded.</param>
    public GuildChoice Check(GuildChoice choice, Guild? guild)
    {
        var rules = design.Guild;
        if (!rules.AvailableLanguage.Contains(choice.Language) || !Enum.IsDefined(choice.JoinPolicy)
            || choice.MinJoinLevel < 0 || choice.MinJoinLevel > design.PlayerLevels.Max(level => level.Level))
            throw new Refused(StatusCode.InvalidData);
        if (choice.Country != "" && !design.Countries.Any(country => country.Name == choice.Country))
            throw new Refused(StatusCode.InvalidCountryCode);

        var (emblem, worn) = (choice.Emblem, guild?.Profile.Emblem);
        RequirePart(GuildEmblems.Icons, emblem.Icon, worn?.Icon);
        RequirePart(GuildEmblems.Borders, emblem.Border, worn?.Border);
        RequirePart(GuildEmblems.Patterns, emblem.Pattern, worn?.Pattern);
        RequirePart(GuildEmblems.Colors, emblem.Color, worn?.Color);
        return choice with
        {
            Description = PlayerTexts.Check(
                choice.Description, rules.DescriptionPattern.MaxLength, StatusCode.GuildDescriptionTooLong),
            Notice = PlayerTexts.Check(choice.Notice, rules.NoticePattern.MaxLength, StatusCode.GuildNoticeTooLong),
        };

        void RequirePart(Id<InventoryGroupType> group, int id, int? wornId)
        {
            var part = new InventoryItemData(group, id);
            var isOwned = rules.GuildEmblemDefaultItem.Contains(part) || guild?.Inventory.GetAmount(part) > 0;
            if (id != 0 && id != wornId && !isOwned)
                throw new Refused(StatusCode.InvalidItemId);
        }
    }

    [Command(CommandCode.UpdateGuild)]
    UpdateGuildResponse Update(Player player, UpdateGuildRequest request)
    {
        var guild = roster.Require(player, GuildAction.UpdateGuild).Named(request.GuildId);
        var choice = Check(GuildChoice.Of(request), guild);
        var profile = guild.Profile;
        if (choice.Country != profile.Country && design.GuildActionCounters.Find(design.Guild.CountryChangeCounter)
            is { } countryChanges)
            counters.Count(guild, countryChanges);

        if (choice.MinJoinLevel != profile.MinJoinLevel)
            log.Write(guild, player.Id, GuildLogType.MinLevelChange, player.Id, choice.MinJoinLevel);
        if (choice.Emblem != profile.Emblem)
            log.Write(guild, player.Id, GuildLogType.EmblemChange, player.Id);
        choice.ApplyTo(profile);
        var answer = new UpdateGuildResponse { Guild = records.ToParam(guild) };
        roster.Push(guild, answer, except: player.Id);
        return answer;
    }
}

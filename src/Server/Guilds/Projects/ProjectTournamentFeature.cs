/*
 * Scores a completed guild project in the running guild tournament and decides whether a booster
 * item is due, with a separate cooldown for each project type. Score adds the points, keeps the
 * cooldown in GuildProjectState and returns the booster as a transaction without changing the
 * inventory itself. It also schedules EndBoost for the tournament's end, which takes away whatever
 * boosters the guild then holds.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Guilds.Projects;

/// <summary>What completed projects do in the guilds' tournament: they score, and boost it until it ends.</summary>
sealed class ProjectTournamentFeature(
    DesignData design, Clock clock, Schedule schedule, Features features, GuildStore guilds, GuildRoster roster)
    : Feature
{
    const string EndBoostJob = "endGuildBoost";

    /// <summary>Returns the booster to grant, if one is due. It raises the points of later projects only.</summary>
    public ItemTransaction[] Score(Guild guild, Id<GuildProjectType> project, ProjectDifficulty level)
    {
        var tournaments = features.Get<IGuildTournaments>();
        if (tournaments.EndTimeOf(TournamentKind.Guild) is not { } end)
            return [];

        // Points come before the cooldown check, so a project scores even when no booster is due.
        tournaments.AddPoints(guild, TournamentKind.Guild, level.TournamentPoints);
        var state = guild.Get<GuildProjectState>();
        if (state.RecordOf(project).NextBoosterTime > clock.Now)
            return [];

        var next = clock.Now + design.Guild.TournamentBoosterAcquisitionCooldown;
        state.Records[project] = state.RecordOf(project) with { NextBoosterTime = next };
        schedule.Set(EndBoostJob, guild.Id, end);
        return [new(design.Guild.TournamentBooster, level.TournamentBooster)];
    }

    [Job(EndBoostJob)]
    void EndBoost(long guildId)
    {
        // The guild may be gone by the time the job runs, which leaves nothing to take.
        if (guilds.Find(guildId) is not { } guild)
            return;

        var booster = design.Guild.TournamentBooster;
        ItemTransaction[] loss = [new(booster, -guild.Inventory.GetAmount(booster))];
        guild.Inventory.Adjust(loss);
        roster.Push(guild, new GuildInventoryNotification { GuildId = guild.Id, Item = { guild.TotalsOf(loss) } });
    }
}

/*
 * Brings the player's guild into a known state for the scenes. Both StopProjectsAsync and
 * RunProjectsAsync call FoundAsync first, which makes sure of a guild where the player may cancel
 * projects, then work through the project service and direct requests.
 */
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Projects;

/// <summary>Gives the gallery's player a guild of their own, with a past.</summary>
sealed class SampleGuild(GameSetup game)
{
    /// <summary>
    /// Goes up with each founding, so the first name has no number and the second ends in 2.
    /// </summary>
    int founded;

    DesignData Design => game.Options.Design;

    IGuildProjectManagement Projects => game.Get<IGuildProjectManagement>();

    public async Task FoundAsync()
    {
        var guilds = game.Get<IGuildService>();
        // The right to cancel decides whether the present guild will do; if it does, repeated
        // calls change nothing.
        if (game.Get<IGuildMemberManagement>().CanPlayerPerformAction(GuildAction.CancelProject)) return;

        if (guilds.CurrentGuild is { } other) await AskAsync(new LeaveGuildRequest { GuildId = other.GuildId });
        // A guild that has closed keeps its name.
        var name = founded++ == 0 ? "Beacon Builders" : $"Beacon Builders {founded}";
        await guilds.CreateGuildAsync(name, new() { Language = "en" });
    }

    public async Task StopProjectsAsync()
    {
        await FoundAsync();
        // Walks the design and looks up each record afresh, because every cancellation replaces
        // the records. Running and waiting projects are both cancelled.
        foreach (var type in Design.GuildProjects)
            if (Projects.TryGetProjectById(type.Id.Value, out var project) && project.Activation is not null)
                await Projects.CancelGuildProject(type.Id.Value);
    }

    /// <summary>The first project is half done, and the second one waits.</summary>
    public async Task RunProjectsAsync()
    {
        await FoundAsync();
        // A project that runs already is left as it is; starting it again would throw.
        if (Projects.TryGetRunningProject(out _)) return;

        // The design must hold at least two projects.
        var (first, second) = (Design.GuildProjects[0], Design.GuildProjects[1]);
        var donation = Design.ResourceExchangeContainers
            .First(offer => offer.Category == ResourceExchangeCategory.GuildResourceExchange);
        await AskAsync(new BuyGuildResourceExchangeContainerRequest { Id = donation.Id.Value });
        // The order decides the roles: the first project takes the running place, so the second
        // has to wait.
        await Projects.StartGuildProject(first.Id.Value, 1);
        await Projects.StartGuildProject(second.Id.Value, 1);
        // The smallest required amount, 100 for goods of 100 and 250, goes beyond no task's
        // target.
        var amount = (int)first.DifficultyLevel[0].RequiredResources.Min(wanted => wanted.Amount);
        await AskAsync(new ProgressGuildProjectTasksCheatRequest { BalancingId = first.Id.Value, Amount = amount });
        // The cheat's answer isn't read here, so the list is fetched again to bring the progress
        // into the records.
        await Projects.GetGuildProjectInfoAsync();
    }

    Task AskAsync<TResponse>(IRequest<TResponse> request) where TResponse : IMessage<TResponse>, new() =>
        game.Get<INetworkService>().SendNetworkMessageAsync(request);
}

/*
 * Lets a test run its own code inside the game through the hooks that a feature offers.
 * ProbeFeature holds no behaviour itself: it reads the Probe anew at each call, so a test can swap
 * a delegate while the server runs. Notes is a plain list of lines that a player, a guild or the
 * world can carry as state.
 */
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>What a test wants <see cref="ProbeFeature"/> to do. It outlives restarts of the server.</summary>
sealed class Probe
{
    public List<SetUpStep<Player>> PlayerSetUp { get; } = [];
    public List<SetUpStep<World>> WorldSetUp { get; } = [];
    public Action<Player> CatchUp { get; set; } = _ => { };
    public Action<Player, Fact> OnFact { get; set; } = (_, _) => { };
    public Action<long> Job { get; set; } = _ => { };
}

/// <summary>Lets a test stand where a feature stands.</summary>
sealed class ProbeFeature(Probe probe) : Feature
{
    public const string JobName = "probe";

    public override IEnumerable<SetUpStep<Player>> PlayerSetUp => probe.PlayerSetUp;
    public override IEnumerable<SetUpStep<World>> WorldSetUp => probe.WorldSetUp;

    public override void CatchUp(Player player) => probe.CatchUp(player);

    public override void OnFact(Player player, Fact fact) => probe.OnFact(player, fact);

    [Job(JobName)]
    void Run(long subject) => probe.Job(subject);
}

sealed class Notes : IPlayerState, IGuildState, IWorldState
{
    public static string Domain => "notes";

    public List<string> Lines { get; init; } = [];
}

namespace Kestrel.Tidewood.Server.Core;

/// <summary>Something done once for each owner, also for those saved before the step existed.</summary>
/// <param name="Name">Stored as done. A step with a new name runs again.</param>
sealed record SetUpStep<TOwner>(string Name, Action<TOwner> Run);

/// <summary>Runs the set-up steps that an owner hasn't had yet. One that fails is tried at the next load.</summary>
sealed class SetUp(Features features, Ledger ledger)
{
    public void Run(Player player) => Run(player, feature => feature.PlayerSetUp, player.Get<SetUpState>);

    public void Run(World world) => Run(world, feature => feature.WorldSetUp, world.Get<SetUpState>);

    void Run<TOwner>(TOwner owner, Func<Feature, IEnumerable<SetUpStep<TOwner>>> stepsOf, Func<SetUpState> state)
    {
        var steps = features.All.SelectMany(stepsOf).ToList();
        if (steps.CountBy(step => step.Name).FirstOrDefault(name => name.Value > 1).Key is { } twice)
            throw new InvalidOperationException($"Two set-up steps are named \"{twice}\".");

        foreach (var step in steps.Where(step => !state().Done.Contains(step.Name)))
            ledger.TryStep(() =>
            {
                state().Done.Add(step.Name);
                step.Run(owner);
            }, $"The set-up step \"{step.Name}\"");
    }
}

sealed class SetUpState : IPlayerState, IWorldState
{
    public static string Domain => "setUp";

    public HashSet<string> Done { get; init; } = [];
}

using System.Security.Cryptography;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>
/// A player's random number generator. Its state is stored, so asking again draws nothing else, and a test can repeat
/// a day.
/// </summary>
sealed class PlayerRandom : Random, IPlayerState
{
    public static string Domain => "chance";

    public ulong State { get; set; }

    /// <summary>One of several, each as likely as its weight says; null if none has any.</summary>
    public T? Pick<T>(IReadOnlyCollection<T> choices, Func<T, int> weight) where T : class
    {
        var ticket = NextInt64(Math.Max(1, choices.Sum(choice => (long)weight(choice))));
        return choices.FirstOrDefault(choice => (ticket -= weight(choice)) < 0);
    }

    public override int Next() => (int)(Draw() >> 33);

    protected override double Sample() => (Draw() >> 11) * (1.0 / (1UL << 53));

    /// <summary>SplitMix64: its whole state is one number.</summary>
    ulong Draw()
    {
        var bits = State += 0x9E3779B97F4A7C15;
        bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9;
        bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EB;
        return bits ^ (bits >> 31);
    }
}

sealed class ChanceFeature(ServerOptions options) : Feature
{
    public override HookOrder Order => HookOrder.Profile;

    public override IEnumerable<SetUpStep<Player>> PlayerSetUp => [new("chance", Seed)];

    void Seed(Player player) => player.Get<PlayerRandom>().State = options.Seed is { } seed
        ? ((ulong)seed << 32) + (ulong)player.Id
        : BitConverter.ToUInt64(RandomNumberGenerator.GetBytes(sizeof(ulong)));
}

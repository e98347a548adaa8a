using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Core;

/// <summary>The world that this machine keeps for its player.</summary>
public interface IOwnWorld
{
    string Folder { get; }

    /// <summary>Why it can't be opened or saved at the moment.</summary>
    WorldProblem? Problem { get; }

    /// <summary>If it was damaged: when the copy was made that it goes on from.</summary>
    DateTimeOffset? RestoredFrom { get; }
}

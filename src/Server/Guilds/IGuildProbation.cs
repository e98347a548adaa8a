using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Guilds;

/// <summary>The feature that keeps a guild's members tells others who is still new.</summary>
interface IGuildProbation
{
    bool IsInProbation(Player player);
}

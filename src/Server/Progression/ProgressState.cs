using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Progression;

/// <summary>How far the player has come.</summary>
sealed class ProgressState : IPlayerState<ProgressState>
{
    public static string Domain => "progress";
    public static JsonTypeInfo<ProgressState> Json => ProgressJson.Default.ProgressState;

    /// <summary>The parts of the game that have opened.</summary>
    public HashSet<Id<FeatureUnlockType>> Features { get; init; } = [];
}

[JsonSourceGenerationOptions(Converters = [typeof(IdConverter<FeatureUnlockType>)])]
[JsonSerializable(typeof(ProgressState))]
sealed partial class ProgressJson : JsonSerializerContext;

using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.World.Sounds;

namespace Kestrel.Tidewood.Game.Island.Buildings.Views;

/// <param name="WhenToPlay">The states whose arrival may be heard.</param>
/// <param name="LastPlayed">The last of them that arrived: it isn't heard twice in a row.</param>
public readonly record struct PlayAudioOnStateChange(BuildingState WhenToPlay, BuildingState LastPlayed);

/// <summary>A building on the grid is heard when it has finished something, and when it is unveiled.</summary>
sealed class PlayAudioOnBuildingStateChangeSystem : GameSystem
{
    const BuildingState Audible = BuildingState.Idle | BuildingState.AnyFinishedState;

    protected override void OnCreated() => Stage.Events.AddListener<BuildingStateChangeEvent>(OnStateChange);

    void OnStateChange(BuildingStateChangeEvent change)
    {
        var (building, previous, state) = change;
        if (previous == BuildingState.None)
        {
            if (building.Has<GridTransform>()) building.Set(new PlayAudioOnStateChange(Audible, Audible));
            return;
        }
        if (!building.TryGet<PlayAudioOnStateChange>(out var audio)) return;
        var wasCovered = (previous & BuildingState.ConstructionOrUpgradeFinished) != 0;
        // A house earns from its unveiling on, so it is never idle.
        if (wasCovered && state == BuildingState.Production) state = BuildingState.Idle;
        if (state == audio.LastPlayed || (state & audio.WhenToPlay) == 0) return;
        building.Set(audio with { LastPlayed = state });

        var sounds = Get<IAudioAssetsReferenceService>();
        if ((state & BuildingState.AnyFinishedState) != 0) Play(sounds.FinishedConstructionProductionRef, building);
        else if (wasCovered) Play(sounds.RevealConstructionRef, building);
    }

    void Play(string sound, Entity building) =>
        World.Create().Set(new AudioClipData(sound, building.Get<WorldPosition>().Value));
}

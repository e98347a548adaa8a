using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Quests.Characters;

namespace Kestrel.Tidewood.Game.Quests.Npcs;

/// <summary>Shows a resident in a dialog, and plays their emotions.</summary>
public sealed class NpcCharacterDisplay : UiNode
{
    readonly CharacterInstance character = new();

    public NpcCharacterDisplay() => Add(character);

    /// <inheritdoc cref="CharacterInstance.Facing"/>
    public int Facing { init => character.Facing = value; }

    /// <summary>
    /// Ends when the resident is to be seen, or gone again. One who is there already goes on with what they are doing.
    /// </summary>
    public async Task SetupCharacterAsync(NpcType npc)
    {
        var wanted = new CharacterAppearance(npc.Character);
        if (character.Appearance == wanted && !character.IsLoading) return;
        character.Appearance = wanted;

        // Painting begins in the first frame that draws them.
        var loop = Stage.Loop;
        await loop.NextFrame();
        await loop.EndOfFrame();
        await loop.Until(() => !character.IsLoading || character.Appearance != wanted || IsDestroyed);
    }

    /// <summary>Without a loop, the resident is at rest again afterwards.</summary>
    public void TriggerAnimation(NpcType npc, CharacterEmotion emotion, bool loop)
    {
        if (character.Appearance is null)
            Log.Error<NpcCharacterDisplay>($"Trigger animation for {npc.Name} (id {npc.Id.Value}) "
                + $"and emotion {emotion} failed because character instance is not set");
        else if (!Get<IBalancingDataService>().Current.Characters[npc.Character].HasNoAnimations)
        {
            character.PlaySkeletonAnimation(emotion, loop);
            if (!loop) character.QueueSkeletonAnimation(CharacterEmotion.Default, loop: true);
        }
    }

    public void ClearCharacter() => character.Appearance = null;
}

using Kestrel.Tidewood.Engine.Audio;

namespace Kestrel.Tidewood.Game.Quests.Conversations;

/// <summary>A sound of a step: kept loaded while the step is current, and played once.</summary>
sealed class ConversationSoundActionNode(IAudioService audio, string sound)
{
    long preservationId = -1;

    public void EnterNode()
    {
        if (sound != "") preservationId = audio.PreloadAndPreserveAsset(sound);
    }

    public void ExecuteAction()
    {
        if (sound != "") audio.PlayOnce(sound);
    }

    public void ExitNode()
    {
        if (sound != "") audio.ReleasePreservedAsset(sound, preservationId);
    }
}

using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Game.Quests.Conversations;
using Kestrel.Tidewood.Game.Tutorial.Guidances;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>Plays something that tells the story, and waits for its end.</summary>
public static class StorySteps
{
    extension(GuidanceController guidance)
    {
        /// <param name="conversation">Its name; empty for none.</param>
        public async Task ShowConversationAction(string conversation)
        {
            if (conversation != "")
                await guidance.AttemptAsync(guidance.Get<IConversationService>().ShowConversationAsync(conversation));
        }

        /// <summary>A loop counts as over when it has played once, and goes on until the guidance ends.</summary>
        public async Task PlayGameCutsceneAction(TimelinePlayer? directorToPlay)
        {
            if (directorToPlay?.Timeline is not { } cutscene)
                throw guidance.Failure("Could not play game cutscene, because the director is null!");
            Task? played = null;
            guidance.UndoAtEnd(() =>
            {
                // What is cut off, or repeats, would stay halfway.
                if (played is { IsCompletedSuccessfully: true } && directorToPlay.Wrap != WrapMode.Loop)
                    directorToPlay.Stop();
                else directorToPlay.Reset();
            });
            played = directorToPlay.PlayAsync(cutscene, directorToPlay.Wrap);
            await guidance.UntilAsync(() => played.IsCompleted || !directorToPlay.IsPlaying);
        }
    }
}

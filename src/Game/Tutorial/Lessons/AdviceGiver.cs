using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Steps;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>Lets Odile say what fits the step that a lesson shows, once each.</summary>
sealed class AdviceGiver(GuidanceController guidance) : SceneObject
{
    Advice? said;

    /// <summary>For steps without words of their own: what the lesson is about.</summary>
    public Advice? Topic { get; set; }

    public void Explain(Signpost step)
    {
        if ((step.Advice ?? (step.IsThere ? Topic : null)) is { } fitting) Say(fitting);
    }

    public void Say(Advice advice)
    {
        if (advice == said) return;
        said = advice;
        InBackground(() => guidance.ShowTutorialWidgetAction(
            new(new(guidance.Design.Characters["odile"].Id), $"tutorial.{advice.Text}")
            {
                Placeholders = advice.Placeholders,
            }));
    }

    public void FallSilent()
    {
        if (said is null) return;
        said = null;
        guidance.HideTutorialWidgetAction();
    }
}

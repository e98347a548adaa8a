/*
 * Reads the audio service's report on each update and shows it in a label, which is touched only
 * when the report has changed.
 */
using System.Text;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Audio;

/// <summary>For developers: what the audio service is doing, on a plate as large as the text.</summary>
public sealed class AudioServiceInfoDisplay : Panel, IUpdated
{
    readonly Label label = new() { Style = TextStyles.Body with { Align = TextAlign.Left } };
    readonly StringBuilder text = new();
    string shown = "";

    public AudioServiceInfoDisplay()
    {
        Style = Plates.Card;
        Align = Align.Center;
        Padding = 24;
        BlocksPointer = false;
        Add(label);
    }

    public void Update(float delta)
    {
        Get<IAudioService>().FillWithDetailedInfo(text.Clear());
        if (text.Equals(shown.AsSpan())) return;
        // Kept as the service wrote it, because the next comparison is with the raw text; the
        // label's version may have other line ends and lacks the last one.
        shown = text.ToString();
        label.Text = shown.ReplaceLineEndings("\n").TrimEnd();
    }
}

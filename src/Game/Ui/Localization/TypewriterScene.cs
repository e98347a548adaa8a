/*
 * Puts a Typewriter above two buttons: one starts writing its text, the other shows the rest at
 * once.
 */
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Ui.Localization;

static class TypewriterScene
{
    public static UiNode Create()
    {
        // Both buttons share this node, so pressing Speak again ends the running text's task and
        // writes from the first letter.
        var text = new Typewriter();
        var news = LocalizerParams.CreateText("trouble.lost.text");
        return new Column
        {
            Width = 900, Spacing = 30,
            Children =
            [
                text,
                new Button { Label = "Speak", AlignX = Align.Center, ActionAsync = () => text.WriteAsync(news) },
                new Button { Label = "Finish", AlignX = Align.Center, Action = text.Finish },
            ],
        };
    }
}

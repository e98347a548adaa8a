using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Ui.Typing;

/// <summary>Tab leads through the text fields of a view in the order of its tree, and round again.</summary>
static class TabOrder
{
    /// <summary>False if there is no field to go to.</summary>
    /// <param name="from">Null to begin at the first field, or backwards at the last.</param>
    public static bool FocusNext(SceneObject view, TextField? from, bool backwards)
    {
        var fields = view.All<TextField>().Where(field => field.Interactable).ToList();
        if (fields.Count == 0) return false;
        if (backwards) fields.Reverse();
        var next = fields[((from is null ? -1 : fields.IndexOf(from)) + 1) % fields.Count];
        next.ActivateInputField();
        next.SelectAll();
        return true;
    }
}

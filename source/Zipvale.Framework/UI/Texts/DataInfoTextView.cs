using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Shows one value as a text, which subclasses can format. Kept for other games.</summary>
public abstract class DataInfoTextView : Component
{
    internal TextMesh? _textMesh;

    public virtual void UpdateView(int data) => UpdateText(FormatData(data));

    public virtual void UpdateView(string data) => UpdateText(FormatData(data));

    public virtual void UpdateView(float data) => UpdateText(FormatData(data));

    public void UpdateText(string text)
    {
        if (_textMesh != null)
        {
            _textMesh.Text = text;
        }
    }

    protected virtual string FormatData(int data) => data.ToString(CultureInfo.CurrentCulture);

    protected virtual string FormatData(string data) => data;

    protected virtual string FormatData(float data) => data.ToString(CultureInfo.CurrentCulture);
}

using System.Text.Encodings.Web;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Opens the help page, and passes the device's system and model to its form.</summary>
public sealed class HelpAndFaqOpenUrlButtonEffect : UrlAltPopupButtonEffect
{
    protected override string Title => Configuration.OrNull()?.HelpAndFaqTitle ?? "";

    protected override string Text => Configuration.OrNull()?.HelpAndFaq ?? "";

    protected override string ProcessJavascript(string source) =>
        $"var tavroFormData='{Escape(Device.OperatingSystem)}\\n{Escape(Device.Model)}';\n{source}";

    private static string Escape(string text) => JavaScriptEncoder.Default.Encode(text);
}

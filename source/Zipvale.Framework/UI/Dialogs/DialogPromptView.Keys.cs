namespace Zipvale.Framework;

public partial class DialogPromptView
{
    /// <summary>The parameters that a <see cref="DialogBuilder"/> writes and the view reads.</summary>
    public static new class FlowParameterKeys
    {
        public const string Style = TUIView.FlowParameterKeys.Style;
        public const string DynamicButtons = "DYNAMIC_BUTTONS";
        public const string DynamicContent = "DYNAMIC_CONTENT";
        public const string IsBackgroundButtonEnabled = "IS_BACKGROUND_BUTTON_ENABLED";
        public const string IsOverlayEnabled = "IS_OVERLAY_ENABLED";
        public const string IsLocalized = "IS_LOCALIZED";
        public const string IsCloseButtonActive = "IS_CLOSE_BUTTON_ACTIVE";
        public const string IsInternetEnabled = "IS_INTERNET_ENABLED";
        public const string IsConfirmButtonEnabled = "IS_CONFIRM_BUTTON_ENABLED";
        public const string IsCancelButtonEnabled = "IS_CANCEL_BUTTON_ENABLED";

        public static class Actions
        {
            public const string Cancelled = "CANCELLED_ACTION";
            public const string Closed = "CLOSED_ACTION";
            public const string Confirmed = "CONFIRMED_ACTION";
            public const string Opened = "OPENED_ACTION";
            public const string CloseButtonReleased = "CLOSE_BUTTON_RELEASED_ACTION";
        }

        public static class Text
        {
            public const string CancelButton = "NO_BUTTON";
            public const string ConfirmButton = "YES_BUTTON";
            public const string Message = "MESSAGE";
            public const string ScrollableMessage = "SCROLLABLE_MESSAGE";
            public const string Title = "TITLE";
            public const string SizeOverride = "TEXT_SIZE_OVERRIDE";
            public const string MaxFontSize = "MaxFontSize";
            public const string FontStyle = "FontStyle";
        }
    }

    public static class FlowActions
    {
        public const string Close = "CLOSE";
    }
}

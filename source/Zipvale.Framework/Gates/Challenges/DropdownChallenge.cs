/*
 * Fills the gate's dropdown with years and accepts a year that makes the player at least the
 * required age. The constructor reads both limits from the parameters and adds the years once;
 * EnableUI and DisableUI swap the list with the usual controls.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Asks for the year of birth, from a list.</summary>
public sealed class DropdownChallenge : AgeGateChallenge
{
    public const string Name = "DropdownChallenge";
    public const string AgeRangeKey = "AgeRange";
    public const string MinimumAgeKey = "MinimumAge";

    private readonly int _minimumAge;

    public DropdownChallenge(AgeGateViewUi? ui, Dictionary<string, object?>? parameters)
        : base(ui)
    {
        var range = Require(parameters, AgeRangeKey);
        _minimumAge = Require(parameters, MinimumAgeKey);
        if (ui.OrNull()?.Dropdown.OrNull() is { } years)
        {
            years.Options =
            [
                .. years.Options,
                .. Enumerable.Range(0, range).Select(static age => $"{Time.LocalNow.Year - age}"),
            ];
        }
    }

    public override void EnableUI()
    {
        ShowList(true);
        Title = TUIText.GetLocalizedText("PARENTS_BIRTHDAYGATE_DOB", null);
    }

    public override void DisableUI() => ShowList(false);

    public override void Reset() => UI.OrNull()?.Dropdown.OrNull()?.Value = 0;

    /// <summary>
    /// An entry that is not a number parses to null, and the comparison is then false.
    /// </summary>
    public override bool IsValidResponse(string input) => Time.LocalNow.Year - ParseNumber(input) >= _minimumAge;

    /// <summary>
    /// A missing value, or one that is not an int, stops the construction of the challenge.
    /// </summary>
    private static int Require(Dictionary<string, object?>? parameters, string key) =>
        parameters?.GetValueOrDefault(key) as int?
        ?? throw new ArgumentException($"No '{key}' parameter was present for the DropdownChallenge Gate.");

    private void ShowList(bool isShown)
    {
        UI.OrNull()?.SetInteractiveUIElementsActive(!isShown);
        AgeGateViewUi.Show(!isShown, UI.OrNull()?.LeavingAppDisclaimerText);
        AgeGateViewUi.Show(isShown, UI.OrNull()?.Dropdown, UI.OrNull()?.DropdownConfirmButton);
    }
}

namespace Zipvale.Framework;

/// <summary>Types of values in the mediator's configuration.</summary>
public static class AdvertisementAdConfig
{
    public enum eWarningViewAction
    {
        NONE = 0,
        AGE_GATE = 1,
        MESSAGE_BOX = 2,
        MESSAGE_BOX_AGE_GATE = 3,
        AGE_GATE_MESSAGE_BOX = 4,
    }

    /// <summary>Once an ad was shown at one of the checked locations, no ad is shown at the skipped ones.</summary>
    public readonly record struct ConditionalRule(
        string[] LocationsCheckedForCondition,
        string[] SkipDisplayForTheseLocations,
        string[] ServicesToCheck
    )
    {
        /// <summary>Placeholders that match nothing real.</summary>
        public static readonly ConditionalRule Empty = new(
            ["LocationName1"],
            ["LocationName2"],
            ["DefaultService1", "DefaultService2"]
        );

        public static ConditionalRule FromHashtable(Hashtable table) =>
            new(
                table.GetTexts(Keys.LocationsCheckedForCondition)?.ToArray() ?? Empty.LocationsCheckedForCondition,
                table.GetTexts(Keys.SkipDisplayForTheseLocations)?.ToArray() ?? Empty.SkipDisplayForTheseLocations,
                table.GetUpperCaseTexts(Keys.ServicesToCheck)?.ToArray() ?? Empty.ServicesToCheck
            );

        public static class Keys
        {
            public const string LocationsCheckedForCondition = "LocationsCheckedForCondition";
            public const string SkipDisplayForTheseLocations = "SkipDisplayForTheseLocations";
            public const string ServicesToCheck = "ServicesToCheck";
        }
    }
}

/*
 * Builds the numeric and vector getters on GetStringAttribute, so that a missing attribute gives
 * the same XmlException, with the names of element and attribute, for each type.
 */
using System.Globalization;
using System.Xml;

namespace Climbrace.Toolkit;

/// <summary>Reads typed XML attributes. The getters throw if an attribute is missing or malformed.</summary>
public static class XmlUtil
{
    public static bool HasAttribute(XmlElement pXmlElement, string pAttribute) => pXmlElement.HasAttribute(pAttribute);

    /// <summary>
    /// An attribute that is present but empty returns an empty string; only a missing node is null
    /// and throws.
    /// </summary>
    public static string GetStringAttribute(XmlElement pXmlElement, string pAttribute) =>
        pXmlElement.GetAttributeNode(pAttribute)?.Value
        ?? throw new XmlException($"the element {pXmlElement.Name} has no attribute {pAttribute}");

    public static int GetIntAttribute(XmlElement pXmlElement, string pAttribute) =>
        int.Parse(GetStringAttribute(pXmlElement, pAttribute), CultureInfo.InvariantCulture);

    /// <summary>
    /// The invariant culture reads "1.5" as one and a half even where the device's language uses a
    /// decimal comma.
    /// </summary>
    public static float GetFloatAttribute(XmlElement pXmlElement, string pAttribute) =>
        float.Parse(GetStringAttribute(pXmlElement, pAttribute), CultureInfo.InvariantCulture);

    public static Vector2 GetVector2Attributes(XmlElement pXmlElement, string pAttributeX, string pAttributeY) =>
        new(GetFloatAttribute(pXmlElement, pAttributeX), GetFloatAttribute(pXmlElement, pAttributeY));
}

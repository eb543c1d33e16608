/** The Overview with this property selected. */
export const overviewPath = (propertyId: number): string => `overview?propertyId=${propertyId}`;

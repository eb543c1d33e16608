/** The Overview with this property selected. */
export const overviewPath = (propertyId: number | string | undefined): string =>
  `overview?propertyId=${propertyId}`;

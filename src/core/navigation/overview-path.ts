/** The address of the Overview with this property selected. */
export const overviewPath = (propertyId: number | string | undefined): string =>
  `overview?propertyId=${propertyId}`;

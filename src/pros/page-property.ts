/** The property that the opener named in `addressId`, else the current one, else the first. */
export function pageProperty(properties: Query<Address[]>): Signal<Address | undefined> {
  const params = inject(PageParams);
  const viewer = inject(Viewer);
  return computed(() => {
    const all = properties.data() ?? [];
    const id = Number(params.get('addressId') ?? viewer.propertyId());
    return all.find((property) => property.id === id) ?? all[0];
  });
}

/** One card in the list of what is to come at a property. The kind of card decides what its data hold. */
export interface JobCard {
  /** Of a job: ends in "-" and the job's id. */
  id: string;
  template: string;
  template_data: {
    job?: { id: number; start_datetime_local?: string; type?: { name: string } };
    booking?: { id: number; plan_id?: number | null };
    homekeepers?: { id: number; name: string }[];
  };
}

/** The parameters of "task". Without a task's id, the page makes a new task. */
export interface TaskParams {
  taskId?: number;
  issue?: { id: number } | null;
  /** A new task starts at this property, with this job or item ticked. */
  addressId?: number;
  bookingId?: number;
  itemId?: number;
}

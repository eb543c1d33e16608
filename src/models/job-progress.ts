/** How far a job is. Null for a pro request, which has no job yet. */
export type JobProgress =
  | 'scheduled'
  | 'checked_in'
  | 'on_the_way'
  | 'arrived_at_home'
  | 'in_progress'
  | 'having_issues'
  | 'completed'
  | 'client_cancelled'
  | 'homekeeper_cancelled'
  | 'request_cancelled'
  | 'request_waiting_reply'
  | 'substitute_requested'
  | 'request_failed'
  | 'homekeeper_call_out'
  | 'no_show'
  | 'homekeeper_no_show';

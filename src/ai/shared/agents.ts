/** What the agent page is opened with. */
export interface AgentParams {
  /** The agent's key. */
  flow: string;
  pageName: string;
  /** Whether a step of getting started has opened the page. The step is done once the agent is on. */
  finishesStep?: boolean;
}

/** The names that all screens use for the agents, by the agent's key. */
export const AGENTS = {
  schedule_agent: 'Schedule Agent',
  messages_agent: 'Messages Agent',
  job_quality_agent: 'Job Quality Agent',
  my_pros_agent: 'Pro Added Agent',
  pro_search_agent: 'Pro Search Agent',
  issues_agent: 'Triage Agent',
  bills_agent: 'Bill Agent',
  restocking_agent: 'Restocking Agent',
  upsells_agent: 'Upsells Agent',
};

export const agentParams = (flow: keyof typeof AGENTS): AgentParams => ({ flow, pageName: AGENTS[flow] });

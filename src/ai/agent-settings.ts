/** One of the AI agents that work for the account. */
export interface AgentSettings {
  /** "schedule_agent", "messages_agent" … */
  key: string;
  user_settings: {
    /** The agent is on. */
    enabled: boolean;
  };
}

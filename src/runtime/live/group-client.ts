import type { GroupContent, GroupMessage } from '@/types/live/relay'
import { openRelay, type Credentials } from './relay'

/** The group messages of a live room: one of the two seams at which a cloud service can take the relay's place. */
export interface GroupClient {
  updateProfile(profile: { nick: string; avatar?: string }): Promise<void>
  /** fails when there is no such group */
  searchGroup(groupId: string): Promise<void>
  createGroup(groupId: string, name: string): Promise<void>
  joinGroup(groupId: string): Promise<void>
  /** reaches all members but the sender; fails with an error that has a `code` */
  send(groupId: string, message: GroupContent): Promise<void>
  quitGroup(groupId: string): void
  dismissGroup(groupId: string): void
  /** signs out; no event comes after it */
  destroy(): void
}

export function createGroupClient(
  credentials: Credentials,
  on: { ready: () => void; messages: (messages: GroupMessage[]) => void },
): GroupClient {
  const { call, tell, close } = openRelay(credentials, on)
  return {
    updateProfile: (profile) => call('updateProfile', profile),
    searchGroup: (groupId) => call('searchGroup', { groupId }),
    createGroup: (groupId, name) => call('createGroup', { groupId, name }),
    joinGroup: (groupId) => call('joinGroup', { groupId }),
    send: (groupId, message) => call('send', { groupId, ...message }),
    quitGroup: (groupId) => tell('quitGroup', { groupId }),
    dismissGroup: (groupId) => tell('dismissGroup', { groupId }),
    destroy: close,
  }
}

export type NodeId = number | string

export interface TreeNode {
  id: NodeId
  name: string
  level: number
  children: TreeNode[]
  /** the nodes of the last level in it; of such a node, itself */
  leaves: TreeNode[]
}

export interface TreeKeys {
  valueKey: string
  textKey: string
  childrenKey: string
}

export function treeOf(records: any[], keys: TreeKeys, level = 0): TreeNode[] {
  return records.map((record) => {
    const children = treeOf(record[keys.childrenKey] ?? [], keys, level + 1)
    const node: TreeNode = {
      id: record[keys.valueKey],
      name: record[keys.textKey],
      level,
      children,
      leaves: children.flatMap(({ leaves }) => leaves),
    }
    if (!children.length) node.leaves.push(node)
    return node
  })
}

/** The leaves that these ids stand for: a parent stands for all in it. */
export const leavesOf = (nodes: TreeNode[], ids: ReadonlySet<string>): TreeNode[] =>
  nodes.flatMap((node) => (ids.has(String(node.id)) ? node.leaves : leavesOf(node.children, ids)))

/** The ids of the checked leaves. A parent that was `given` and is still whole stays one id. */
export const idsOf = (nodes: TreeNode[], checked: ReadonlySet<TreeNode>, given: ReadonlySet<string>): NodeId[] =>
  nodes.flatMap((node) => {
    const standsAlone = !node.children.length || given.has(String(node.id))
    return standsAlone && node.leaves.every((leaf) => checked.has(leaf)) ? [node.id] : idsOf(node.children, checked, given)
  })

/** The rows that are seen: what is folded away is not drawn, so a tree of thousands opens at once. */
export const shownRows = (nodes: TreeNode[], unfolded: ReadonlySet<TreeNode>): TreeNode[] =>
  nodes.flatMap((node) => [node, ...(unfolded.has(node) ? shownRows(node.children, unfolded) : [])])

using System.Collections;

namespace LastCamp.Engine;

/// <summary>Nodes in their order, to be read; walking over them costs no memory.</summary>
public readonly struct NodeList : IReadOnlyList<Node>
{
    readonly List<Node> nodes;

    internal NodeList(List<Node> nodes) => this.nodes = nodes;

    public int Count => nodes.Count;
    public Node this[int index] => nodes[index];

    public List<Node>.Enumerator GetEnumerator() => nodes.GetEnumerator();
    IEnumerator<Node> IEnumerable<Node>.GetEnumerator() => nodes.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => nodes.GetEnumerator();
}

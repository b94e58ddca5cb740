// An echo server for tests of src/net_link/Kcp.h, built on an independent implementation. Prints
// its port first, and ends after an empty datagram or when nothing has arrived for a while.
package main

import (
	"fmt"
	"net"
	"time"

	kcp "github.com/xtaci/kcp-go"
)

const (
	conversation = 38183
	window       = 128
	datagramSize = 512
	longest      = 62464
	patience     = 10 * time.Second
)

// Passes on a datagram of the other side. The package once took `true` for such datagrams; now it
// takes their kind, whose zero value means the same.
func take[Kind any](input func([]byte, Kind, bool) int, datagram []byte) {
	var kind Kind
	if regular, ok := any(&kind).(*bool); ok {
		*regular = true
	}
	input(datagram, kind, false)
}

func main() {
	socket, err := net.ListenUDP("udp4", &net.UDPAddr{IP: net.IPv4(127, 0, 0, 1)})
	if err != nil {
		panic(err)
	}
	fmt.Println(socket.LocalAddr().(*net.UDPAddr).Port)

	var peer *net.UDPAddr
	link := kcp.NewKCP(conversation, func(datagram []byte, size int) {
		socket.WriteToUDP(datagram[:size], peer)
	})
	link.SetMtu(datagramSize)
	link.WndSize(window, window)
	link.NoDelay(1, 10, 2, 1)

	datagram, message := make([]byte, 2048), make([]byte, longest)
	for heard := time.Now(); time.Since(heard) < patience; {
		socket.SetReadDeadline(time.Now().Add(time.Millisecond))
		if size, from, err := socket.ReadFromUDP(datagram); err == nil {
			if size == 0 {
				return
			}
			peer, heard = from, time.Now()
			take(link.Input, datagram[:size])
		}
		for size := link.Recv(message); size > 0; size = link.Recv(message) {
			link.Send(message[:size])
		}
		link.Update()
	}
}
